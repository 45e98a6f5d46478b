-- Where the moving service takes players, by the map they are on.
AddItmeToportaServiceMapList("pondvillage.rsw", Say("이끼등 들판", "Mossback Meadow"))
AddItmeToExceptionMiniMapPosList("pondvillage.rsw", 0, 0)

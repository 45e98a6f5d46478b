-- Where the moving service takes players, by the map they are on.
AddItmeToportaServiceMapList("pondvillage.rsw", "pondvillage.rsw")
AddItmeToExceptionMiniMapPosList("pondvillage.rsw", 0, 0)

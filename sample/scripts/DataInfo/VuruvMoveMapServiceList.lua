-- Where the moving service takes players, by the map they are on.
AddItmeToportaServiceMapList("sample_village.rsw", "sample_village.rsw")
AddItmeToExceptionMiniMapPosList("sample_village.rsw", 0, 0)

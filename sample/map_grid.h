#pragma once

class CNaviMgr;

// Fills the route guide with maps named "column,row". Each has a link to its four neighbours, around the edges too,
// and 50 cells lie between any arrival and any link.
void AddMapGrid(CNaviMgr& guide, int columns, int rows);

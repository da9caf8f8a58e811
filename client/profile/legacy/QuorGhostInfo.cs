/// <summary>A ghost that the player has just driven.</summary>
public class QuorGhostInfo;

/// <summary>Which ghosts to race against.</summary>
public class QuorGhostRequestParams;

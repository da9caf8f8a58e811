namespace Zorvik.Achievements;

/// <summary>Something to achieve, and what it earns.</summary>
public class Achievement;

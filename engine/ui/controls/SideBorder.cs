namespace Engine;

/// <summary>Steps to the side stay among the controls below it: what else lies beside them on the screen belongs to something else.</summary>
public sealed class SideBorder : Component;

/// <summary>Holds the cameras along a track that film a replay.</summary>
public sealed class ReplayCameraSequencer : Component;

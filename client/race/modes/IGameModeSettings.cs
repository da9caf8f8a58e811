/// <summary>A mode's settings in its scene.</summary>
public abstract class IGameModeSettings : Component, IDeletable
{
    /// <summary>Releases what the settings refer to.</summary>
    public abstract void Delete();
}

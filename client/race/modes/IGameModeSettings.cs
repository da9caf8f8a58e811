/// <summary>A mode's settings in its scene.</summary>
public abstract class IGameModeSettings : Component, IDeletable
{
    /// <summary>Lets go of what the settings hold.</summary>
    public abstract void Delete();
}

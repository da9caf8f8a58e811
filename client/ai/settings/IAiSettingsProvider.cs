namespace Zorvik.Ai.Settings;

/// <summary>Provides the drivers' settings.</summary>
public interface IAiSettingsProvider
{
    GeneralAiSettingsContainer GeneralAiSettings { get; }

    /// <summary>Returns the description for a driver; null if there is none.</summary>
    AiBehaviourDescription? GetAiBehaviourDescription(object? data);
}

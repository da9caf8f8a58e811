namespace Zorvik.Ai.Settings;

/// <summary>Provides the drivers' settings.</summary>
public interface IAiSettingsProvider
{
    GeneralAiSettingsContainer GeneralAiSettings { get; }

    /// <summary>Returns the settings for the behaviour of all AI drivers, or null if there are none.</summary>
    /// <param name="data">Has no effect.</param>
    AiBehaviourDescription? GetAiBehaviourDescription(object? data);
}

namespace Zorvik.Ai.Settings;

/// <summary>Where drivers get their settings.</summary>
public interface IAiSettingsProvider
{
    GeneralAiSettingsContainer GeneralAiSettings { get; }

    /// <summary>None when there is no description.</summary>
    AiBehaviourDescription? GetAiBehaviourDescription(object? data);
}

namespace Zorvik.Ai.Settings;

/// <summary>Where drivers get their settings.</summary>
public interface IAiSettingsProvider
{
    GeneralAiSettingsContainer GeneralAiSettings { get; }

    /// <summary>The description by which a driver drives; none when there isn't any.</summary>
    AiBehaviourDescription? GetAiBehaviourDescription(object? data);
}

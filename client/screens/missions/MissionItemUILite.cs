/*
 * Keeps a line of text up to date with the first current mission while the component is enabled.
 * OnEnable subscribes to language changes and to the initialisation of the missions, OnDisable
 * undoes both, and each event leads to UpdateText, which fills the placeholders.
 */
using Zorvik.Localization;
using Zorvik.Missions;
using Zorvik.UI;

namespace Zorvik.Kivo.Missions.UI;

/// <summary>Shows the permanent mission in one line: its title and the number of finished races.</summary>
public sealed class MissionItemUILite : Component
{
    [Authored]
    internal LocalizedRichText _text = null!;

    protected override void OnEnable()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += UpdateText;
        // New players get their missions after the menu has opened.
        if (KivoMissionsManager.Instance is { } missions)
            missions.MissionsInitializedEvent += UpdateText;
        // The events report only later changes, so the present state is written here.
        UpdateText();
    }

    protected override void OnDisable()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= UpdateText;
        if (KivoMissionsManager.Instance is { } missions)
            missions.MissionsInitializedEvent -= UpdateText;
    }

    private void UpdateText(string language) => UpdateText();

    private void UpdateText()
    {
        // The text stays as it is if there is no manager or mission, or if the first mission isn't
        // about finishing races.
        if (
            KivoMissionsManager.Instance is not { } missions
            || missions.CurrentMissions.FirstOrDefault() is not { Data: FinishRaceData } mission
        )
            return;
        _text.AddReplacementString("%%details%%", LocalizationTools.GetText(mission.LocalizedTitle.Identifier));
        _text.AddReplacementString("%%count%%", mission.GetFormattedCompletedSteps());
        _text.AddReplacementString("%%count2%%", $"{mission.StepCount}");
    }
}

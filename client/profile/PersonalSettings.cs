using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;

namespace Zorvik.Kivo.Player;

/// <summary>What a player has chosen and learnt, whoever holds the services that he plays with. All else on his device belongs to an account.</summary>
public static class PersonalSettings
{
    private static readonly HashSet<string> _keys =
    [
        LanguageManager.LANGUAGE_KEY, Screen.FullScreenKey, GraphicsQualityManager.ChosenModeKey, KivoConstants.EULA_ACCEPTED_KEY, TutorialManager.LEAGUE_EXPLAINED,
        .. KivoSettingsProfile.StoredKeys, .. PreferencesProfile.StoredKeys,
    ];

    /// <summary>That he has been asked for his name belongs to the account which got it.</summary>
    public static bool Contains(string key) => _keys.Contains(key) || key.StartsWith(ControlBindings.StoredName, StringComparison.Ordinal)
        || (key.StartsWith(TutorialManager.TUTORIAL_SAVE_PREFIX, StringComparison.Ordinal) && key != $"{TutorialManager.TUTORIAL_SAVE_PREFIX}{TutorialManager.NameLesson}");
}

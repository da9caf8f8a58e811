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
    private const string NicknameKey = "GivenNickname", ShortNameKey = "GivenShortName";

    private static readonly HashSet<string> _keys =
    [
        NicknameKey, ShortNameKey,
        LanguageManager.LANGUAGE_KEY, Screen.FullScreenKey, GraphicsQualityManager.ChosenModeKey, KivoConstants.EULA_ACCEPTED_KEY, TutorialManager.LEAGUE_EXPLAINED,
        .. KivoSettingsProfile.StoredKeys, .. PreferencesProfile.StoredKeys,
    ];

    /// <summary>How he called himself last, wherever that was. Empty while nobody knows.</summary>
    public static (string Nickname, string ShortName) GivenName =>
        StoredPrefsHelper.TryGetString(NicknameKey, out string nickname) && StoredPrefsHelper.TryGetString(ShortNameKey, out string shortName) ? (nickname, shortName) : ("", "");

    public static void NoteName(KivoPlayerProfile player)
    {
        if (player.Nickname.Length == 0 || player.Nickname == KivoPlayerAssets.Defaults?.DefaultNickname) return;
        StoredPrefsHelper.SetString(NicknameKey, player.Nickname);
        StoredPrefsHelper.SetString(ShortNameKey, player.ShortName);
    }

    /// <summary>That he has been asked for his name belongs to the account which got it.</summary>
    public static bool Contains(string key) => _keys.Contains(key) || key.StartsWith(ControlBindings.StoredName, StringComparison.Ordinal)
        || (key.StartsWith(TutorialManager.TUTORIAL_SAVE_PREFIX, StringComparison.Ordinal) && key != $"{TutorialManager.TUTORIAL_SAVE_PREFIX}{TutorialManager.NameLesson}");
}

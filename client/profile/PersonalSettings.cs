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

    /// <summary>In the folder of his own game, with one of its own for each host whom he has joined.</summary>
    public const string JoinedFolder = "joined";

    /// <summary>How he called himself last, wherever that was. Empty while nobody knows.</summary>
    public static (string Nickname, string ShortName) LastName =>
        StoredPrefsHelper.TryGetString(NicknameKey, out string nickname) && StoredPrefsHelper.TryGetString(ShortNameKey, out string shortName) ? (nickname, shortName) : ("", "");

    public static void StoreName(KivoPlayerProfile player)
    {
        if (player.Nickname.Length == 0 || player.Nickname == KivoPlayerAssets.Defaults?.DefaultNickname) return;
        StoredPrefsHelper.SetString(NicknameKey, player.Nickname);
        StoredPrefsHelper.SetString(ShortNameKey, player.ShortName);
    }

    /// <summary>The folder of his own game, for that of any game he plays.</summary>
    public static string GetHomeFolder(string folder) => new DirectoryInfo(folder).Parent is { Name: JoinedFolder, Parent: { } home } ? home.FullName : folder;

    /// <summary>Has them in a host's folder that is new: from his own game, or else from the host with whom he has played last.</summary>
    public static void CopyToJoinedFolder(string folder)
    {
        string home = GetHomeFolder(folder);
        var joined = new DirectoryInfo(Path.Combine(home, JoinedFolder));
        IEnumerable<DirectoryInfo> hosts = joined.Exists ? joined.GetDirectories().OrderByDescending(static host => host.LastWriteTimeUtc) : [];
        foreach (string known in hosts.Select(static host => host.FullName).Prepend(home)) Preferences.CopyToNewFolder(known, folder, Contains);
    }

    /// <summary>That he has been asked for his name belongs to the account which got it.</summary>
    public static bool Contains(string key) => _keys.Contains(key) || key.StartsWith(ControlBindings.StoredName, StringComparison.Ordinal)
        || (key.StartsWith(TutorialManager.TUTORIAL_SAVE_PREFIX, StringComparison.Ordinal) && key != $"{TutorialManager.TUTORIAL_SAVE_PREFIX}{TutorialManager.NameTutorialId}");
}

using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;

namespace Zorvik.Kivo.Player;

/// <summary>
/// The player's name, settings and finished tutorials. They are copied when the player joins a new host. All other stored data belongs to an account.
/// </summary>
public static class PersonalSettings
{
    private const string NicknameKey = "GivenNickname";
    private const string ShortNameKey = "GivenShortName";

    private static readonly HashSet<string> _keys =
    [
        NicknameKey,
        ShortNameKey,
        LanguageManager.LANGUAGE_KEY,
        Screen.FullScreenKey,
        GraphicsQualityManager.ChosenModeKey,
        KivoConstants.EULA_ACCEPTED_KEY,
        TutorialManager.LEAGUE_EXPLAINED,
        .. KivoSettingsProfile.StoredKeys,
        .. PreferencesProfile.StoredKeys,
    ];

    /// <summary>Subfolder of the player's own game. It contains a folder for each host that the player has joined.</summary>
    public const string JoinedFolder = "joined";

    /// <summary>
    /// The player's name from the stored settings; empty if unknown. On a new host, this is the name that was copied with the other settings.
    /// </summary>
    public static (string Nickname, string ShortName) LastUsedName =>
        StoredPrefsHelper.TryGetString(NicknameKey, out string nickname)
        && StoredPrefsHelper.TryGetString(ShortNameKey, out string shortName)
            ? (nickname, shortName)
            : ("", "");

    public static void StoreName(KivoPlayerProfile player)
    {
        if (player.Nickname.Length == 0 || player.Nickname == KivoPlayerAssets.Defaults?.DefaultNickname)
            return;
        StoredPrefsHelper.SetString(NicknameKey, player.Nickname);
        StoredPrefsHelper.SetString(ShortNameKey, player.ShortName);
    }

    /// <summary>Returns the folder of the player's own game. The argument is either this folder itself or the folder of a joined host.</summary>
    public static string GetHomeFolder(string folder) =>
        new DirectoryInfo(folder).Parent is { Name: JoinedFolder, Parent: { } home } ? home.FullName : folder;

    /// <summary>
    /// Copies the settings to the folder of a new host. They come from the player's own game if possible, otherwise from the host that was used last.
    /// </summary>
    public static void CopyToJoinedFolder(string folder)
    {
        string home = GetHomeFolder(folder);
        var joined = new DirectoryInfo(Path.Combine(home, JoinedFolder));
        IEnumerable<DirectoryInfo> hosts = joined.Exists
            ? joined.GetDirectories().OrderByDescending(static host => host.LastWriteTimeUtc)
            : [];
        foreach (string source in hosts.Select(static host => host.FullName).Prepend(home))
            Preferences.CopyToNewFolder(source, folder, Contains);
    }

    /// <summary>Returns whether a setting is personal. The name tutorial isn't, because it runs again at each new host.</summary>
    public static bool Contains(string key) =>
        _keys.Contains(key)
        || key.StartsWith(ControlBindings.StoredName, StringComparison.Ordinal)
        || (IsTutorial(key) && key != $"{TutorialManager.TUTORIAL_SAVE_PREFIX}{TutorialManager.NameTutorialId}");

    private static bool IsTutorial(string key) => key.StartsWith(TutorialManager.TUTORIAL_SAVE_PREFIX, StringComparison.Ordinal);
}

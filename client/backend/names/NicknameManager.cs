using Zorvik.Localization;

/// <summary>Decides under which name the game shows a player.</summary>
public sealed class NicknameManager : Singleton<NicknameManager>
{
    public static readonly string GuestLocalizedNameIdentifier = "COMMON_GUEST";

    private const string GuestName = "Guest";

    /// <summary>The name of who plays here.</summary>
    public string RetrieveOwnName()
    {
        string nickname = GameManager.Instance.PlayerProfile?.Nickname ?? "";
        if (nickname.Length > 0) return RemoveEmojiFromNickname(nickname);
        return LocalizationTools.Catalog is { } texts && texts.HasString(GuestLocalizedNameIdentifier)
            ? texts.GetString(GuestLocalizedNameIdentifier) : GuestName;
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    /// <summary>Most of them lie outside of what one UTF-16 unit holds, and few fonts have them.</summary>
    private static string RemoveEmojiFromNickname(string nickname) =>
        string.Concat(nickname.Where(static letter => !char.IsSurrogate(letter)));
}

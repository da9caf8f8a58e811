using Social;
using SocialGameplay;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Localization;

/// <summary>Decides which name the game shows for a player, and gives a name to players without one.</summary>
public sealed class NicknameManager : Singleton<NicknameManager>
{
    public static readonly string GuestLocalizedNameIdentifier = "COMMON_GUEST";

    private const string GuestName = "Guest";
    private const string PlayerNameTextId = "COMMON_PLAYER_NB";
    private const string PlayerNumberPlaceholder = "%%playerNumber%%";
    private const string SubstituteKey = "SubstituteNickname_";

    /// <summary>Networks whose name for the player may become the nickname.</summary>
    private readonly List<SocialType> _approvedSocialNetworks = [];

    private Listeners<Action<string>> _nicknameChangedEvent;

    /// <summary>Raised when the player's name in a social network has become their nickname.</summary>
    public event Action<string> NicknameChanged
    {
        add => _nicknameChangedEvent.Add(value);
        remove => _nicknameChangedEvent.Remove(value);
    }

    private static IPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile;

    public string RetrieveOwnName()
    {
        string nickname = GameManager.Instance.PlayerProfile?.Nickname ?? "";
        if (nickname.Length > 0)
            return RemoveEmojiFromNickname(nickname);
        return LocalizationTools.Texts is { } texts && texts.HasString(GuestLocalizedNameIdentifier)
            ? texts.GetString(GuestLocalizedNameIdentifier)
            : GuestName;
    }

    public string RetrieveProfileName(IPlayerProfile profile) =>
        profile.Nickname.Length == 0 ? profile.SubstituteNickname : RemoveEmojiFromNickname(profile.Nickname);

    /// <param name="playerIndex">From 0.</param>
    public string RetrieveLocalMultiplayerNickname(int playerIndex) =>
        (LocalizationTools.Texts?.GetString(PlayerNameTextId) ?? "").Replace(
            PlayerNumberPlaceholder,
            (playerIndex + 1).ToString(System.Globalization.CultureInfo.InvariantCulture)
        );

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (SocialGameplayManager.TryGetInstance is { } networks)
            networks.SocialNetworkConnected += OnSocialNetworkConnected;
        FillApprovedSocialNetworks();
        if (Player?.IsSigned() == true)
            CreateSubstituteNickname();
        else if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.ConnectionHandler += OnConnectionEstablished;
    }

    protected override void OnDestroy()
    {
        if (SocialGameplayManager.TryGetInstance is { } networks)
            networks.SocialNetworkConnected -= OnSocialNetworkConnected;
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.ConnectionHandler -= OnConnectionEstablished;
        base.OnDestroy();
    }

    private void FillApprovedSocialNetworks() => _approvedSocialNetworks.AddRange([SocialType.Facebook, SocialType.GooglePlay]);

    private void OnConnectionEstablished(IPlayerProfile? profile, bool isSigned)
    {
        if (isSigned)
            CreateSubstituteNickname();
    }

    /// <summary>Gives the player a random name, which is shown while they have no nickname. Only this device stores the random name.</summary>
    private static void CreateSubstituteNickname()
    {
        if (Player is not { SubstituteNickname.Length: 0 } player)
            return;
        string key = SubstituteKey + player.ServerUID;
        if (!StoredPrefsHelper.TryGetString(key, out string name) || name.Length == 0)
        {
            name = NameTools.GetRandomName();
            StoredPrefsHelper.SetString(key, name);
        }
        player.SubstituteNickname = name;
    }

    /// <summary>If the player has no nickname, uses their name in the social network. Nicknames must not contain double quotes or braces.</summary>
    private void OnSocialNetworkConnected(SocialType socialType, Result result)
    {
        if (result != Result.Success || !_approvedSocialNetworks.Contains(socialType) || Player is not { Nickname.Length: 0 } player)
            return;
        string name = SocialGameplayManager.TryGetInstance?.GetSocialAPI(socialType)?.UserName ?? "";
        if (socialType == SocialType.Facebook)
            name = name.Split(' ')[0];
        name = name.Replace('"', '\'').Replace("{", "").Replace("}", "");
        if (name.Length == 0)
            return;
        player.Nickname = name;
        _nicknameChangedEvent.Alive?.Invoke(name);
    }

    /// <summary>Removes all surrogate pairs, which include most emojis, because few fonts contain them.</summary>
    private static string RemoveEmojiFromNickname(string nickname) =>
        string.Concat(nickname.Where(static letter => !char.IsSurrogate(letter)));
}

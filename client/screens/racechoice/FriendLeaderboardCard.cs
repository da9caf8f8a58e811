using Network;
using Social;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>The time of a friend or the player in a race. An empty card has a button for inviting friends.</summary>
public sealed class FriendLeaderboardCard : Component
{
    private const string PlayerTextColor = "<#F29B00>";

    [Authored]
    internal Toggle _toggle = null!;

    [Authored]
    internal UiRect _cardPanel = null!;

    [Authored]
    internal UiRect? _invitePanel;

    [Authored]
    internal Image _portrait = null!;

    [Authored]
    internal Label _nameText = null!;

    [Authored]
    internal Label _rankText = null!;

    [Authored]
    internal Label _timeText = null!;

    [Authored]
    internal Image? _playerHighlight;

    [Authored]
    internal Image? _connectedIcon;

    [Authored]
    internal Image? _disconnectedIcon;

    private UIFriendLeaderboard? _leaderboard;
    private LoadPortraitRequestEmitter? _emitter;

    public UIFriendLeaderboard.FriendLeaderboardContainer? Container { get; private set; }

    public void Init(UIFriendLeaderboard.FriendLeaderboardContainer? container, ToggleGroup? toggleGroup, UIFriendLeaderboard leaderboard)
    {
        Container = container;
        _leaderboard = leaderboard;
        _toggle.Group = toggleGroup;
        if (_invitePanel != null)
            _invitePanel.SceneObject.SetActive(container is null);
        _cardPanel.SceneObject.SetActive(container is not null);
        if (container is not null)
            ShowFriend(container);
    }

    // Bound to the card and to its button.

    public void OnToggle(bool isOn)
    {
        if (isOn)
            ShowPlayerInfoPanel();
        else if (PlayerInfoManager.TryGetInstance is { IsPlayerInfoPanelDisplayed: true } players)
            players.HidePlayerInfoPanel();
    }

    public void OnInviteButtonPressed() => global::Map.Map.Current?.HeaderMenu?.DisplaySocialMenu(UISocialMenu.SocialCategory.Invite);

    /// <summary>Shows whether the friend plays this game.</summary>
    public void SetConnectionIcon(bool isConnected)
    {
        Show(_connectedIcon, isConnected);
        Show(_disconnectedIcon, !isConnected);
    }

    protected override void OnDestroy()
    {
        ReleasePortrait();
        Container = null;
        _leaderboard = null;
        if (PlayerInfoManager.TryGetInstance is { } players)
            players.PlayerInfoPanelHiddenEvent -= OnPlayerInfoPanelHidden;
    }

    private static void Show(Image? part, bool isShown)
    {
        if (part != null)
            part.SceneObject.SetActive(isShown);
    }

    private void ShowFriend(UIFriendLeaderboard.FriendLeaderboardContainer line)
    {
        // Remove the tags only from the name, because the colour is a tag as well.
        string color = line.Friend is null ? PlayerTextColor : "";
        _nameText.Text = color + Label.WithoutTags(SocialHelper.GetCorrectSocialNickname(line.RankField));
        _rankText.Text = RankFieldHelpers.FormatRank(line.Rank);
        _timeText.Text = color + RankFieldHelpers.FormatTime(line.RankField.Value, useSpacingFirst: false, _timeText.FontSize);
        Show(_playerHighlight, line.Friend is null);
        ReleasePortrait();
        _portrait.SceneObject.SetActive(false);
        if (line.Friend is { } friend)
        {
            SetConnectionIcon(line.IsConnected);
            friend.LoadImage(picture =>
            {
                // The card may show another friend by now.
                if (this != null && ReferenceEquals(line, Container) && picture != null)
                    ShowPortrait(UIHelpers.Texture2dToSprite(picture));
            });
            return;
        }
        Show(_connectedIcon, false);
        Show(_disconnectedIcon, false);
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            _emitter = PortraitManager.LoadPortrait(player, ShowPortrait);
        else
            Logger.LogError(nameof(FriendLeaderboardCard), "Player profile cast failed");
    }

    private void ShowPortrait(Sprite? sprite)
    {
        _portrait.Sprite = sprite;
        _portrait.SceneObject.SetActive(sprite is not null);
    }

    private void ReleasePortrait()
    {
        PortraitManager.CancelPortraitLoad(_emitter);
        _emitter = null;
        if (_portrait == null)
            return;
        PortraitManager.ReleaseSprite(_portrait.Sprite);
        _portrait.Sprite = null;
    }

    private void ShowPlayerInfoPanel()
    {
        if (
            _leaderboard is not { SelectedCell: { } place } board
            || Container is not { } line
            || PlayerInfoManager.TryGetInstance is not { } players
        )
            return;
        place.Target = Transform as UiRect;
        // Friends are identified by their social account.
        (string login, SocialType network) = line.Friend is { } friend
            ? (friend.UserId, friend.ApiType)
            : (line.RankField.Login, SocialType.Dunvik);
        players.DisplayPlayerInfoPanel(
            new PlayerInfoParameters(
                PlayerInfoPanelType.Regular,
                login,
                network,
                place.Transform,
                board.CurrentEvent,
                board.CurrentRace,
                CanViewCar: true,
                HideOnOverflow: false
            )
        );
        players.PlayerInfoPanelHiddenEvent += OnPlayerInfoPanelHidden;
    }

    private void OnPlayerInfoPanelHidden()
    {
        if (PlayerInfoManager.TryGetInstance is { } players)
            players.PlayerInfoPanelHiddenEvent -= OnPlayerInfoPanelHidden;
        _toggle.IsOn = false;
    }
}

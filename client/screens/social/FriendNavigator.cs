using System.Globalization;
using Network;
using Social;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Lists the player's friends, and can search them by name. Friends who play this game come first.</summary>
public sealed class FriendNavigator : IFriendNavigator<FriendGameplayCard>
{
    public static readonly string SearchFriendsIdentifier = "SOCIAL_SEARCHFRIEND";

    /// <summary>Limits the size of the request.</summary>
    private const int MaxRequestedFriends = 500;

    [Authored]
    internal TextField? _searchField;

    [Authored]
    internal Label? _title;

    [Authored]
    internal Button? _searchButton;

    /// <summary>Keeps the open panel at the friend's card.</summary>
    [Authored]
    internal UIFollower? _follower;

    /// <summary>Shown if the list is empty.</summary>
    [Authored]
    internal SceneObject? _emptyListMessage;

    private readonly HashSet<(SocialType, string)> _connectedFriends = [];
    private FriendGameplayCard? _currentCard;
    private (SocialType, string)[] _listedFriends = [];

    /// <summary>Returns whether the friends have changed since the list was filled.</summary>
    internal bool HaveFriendsChanged() =>
        !SocialManager.FriendsManager.Friends.Select(static friend => friend.Key).SequenceEqual(_listedFriends);

    public override void Init()
    {
        _connectedFriends.Clear();
        _listedFriends = [.. SocialManager.FriendsManager.Friends.Select(static friend => friend.Key)];
        base.Init();
        if (_title != null && LocalizationTools.Texts?.HasString(SearchFriendsIdentifier) == true)
            _title.Text = LocalizationTools.GetText(SearchFriendsIdentifier);
        bool isSomebodyThere = SocialManager.FriendsManager.Friends.Count > 0;
        if (_searchField != null)
        {
            _searchField.SceneObject.SetActive(isSomebodyThere);
            _searchField.Text = "";
        }
        if (_searchButton != null)
            _searchButton.SceneObject.SetActive(isSomebodyThere);
        if (isSomebodyThere)
            RequestPlayingFriends();
    }

    public override void HandleDisconnectedPlayer() => SetPlayersInfo([]);

    public override void SetPlayersInfo(Friend[] playersInfo)
    {
        base.SetPlayersInfo(playersInfo);
        if (_emptyListMessage != null)
            _emptyListMessage.SetActive(playersInfo.Length == 0);
    }

    public override void OnCellInit(FriendGameplayCard cell, int position)
    {
        cell.Navigator = this;
        cell.ItemIndex = position;
        cell.Handler = GetComponentInParent<UISocialMenu>(includeInactive: true);
        base.OnCellInit(cell, position);
        cell.SetBackgroundColor(position);
        cell.SetPlayerFlags(
            cell.Friend is { } friend && _connectedFriends.Contains(friend.Key)
                ? FriendGameplayCard.FriendFlags.IsConnected
                : FriendGameplayCard.FriendFlags.None
        );
    }

    /// <summary>Opens the friend's panel, or closes it if it's open.</summary>
    public void OnFriendCardClick(FriendGameplayCard card)
    {
        // The panel gets the friend's data from the career's services, so the player must be signed in to them.
        if (
            CareerConnection.Signed is null
            || PlayerInfoManager.TryGetInstance is not { } players
            || _follower == null
            || card.Friend is not { } friend
        )
            return;
        bool isOpen = players.IsPlayerInfoPanelDisplayed && ReferenceEquals(card, _currentCard);
        HidePanel();
        if (isOpen)
            return;
        _currentCard = card;
        _follower.Target = (UiRect)card.Transform;
        players.DisplayPlayerInfoPanel(
            new PlayerInfoParameters(
                PlayerInfoPanelType.Slim_Vertical,
                friend.UserId,
                friend.ApiType,
                _follower.Transform,
                CurrentEvent: null,
                CurrentRace: null,
                CanViewCar: false,
                HideOnOverflow: true
            )
        );
    }

    // Bound to the buttons and the field.

    public void OnSearchButtonPressed()
    {
        if (_searchField != null)
            OnSearchEndEdit(_searchField.Text);
        else
            Log.Warning("[FriendNavigator] Please assign an InputField");
    }

    public void OnClearSearchButtonPressed()
    {
        if (_searchField != null)
            _searchField.Text = "";
        OnSearchEndEdit("");
    }

    public void OnSearchEndEdit(string query)
    {
        HidePanel();
        SwitchPlayersInfo([.. FilterByName(SocialManager.FriendsManager.Friends, static friend => friend.Name, query)]);
    }

    /// <summary>Returns the people whose name contains the text, ignoring case.</summary>
    internal static IEnumerable<T> FilterByName<T>(IEnumerable<T> people, Func<T, string> nameOf, string query)
    {
        CompareInfo letters = LanguageManager.GetCurrentCulture().CompareInfo;
        return people.Where(person => letters.IndexOf(nameOf(person), query, CompareOptions.IgnoreCase) >= 0);
    }

    /// <summary>Returns the friends who play this game, in reverse order, followed by all other friends.</summary>
    internal static Friend[] SortByPlaying(IEnumerable<Friend> friends, Func<Friend, bool> plays)
    {
        ILookup<bool, Friend> groups = friends.ToLookup(plays);
        return [.. groups[true].Reverse(), .. groups[false]];
    }

    protected override void OnDisable()
    {
        HidePanel();
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        _connectedFriends.Clear();
        base.OnDestroy();
    }

    private void HidePanel()
    {
        if (_currentCard is not null && PlayerInfoManager.TryGetInstance is { IsPlayerInfoPanelDisplayed: true } players)
            players.HidePlayerInfoPanel();
        _currentCard = null;
    }

    private void RequestPlayingFriends() =>
        CareerConnection.WithCareer(career =>
        {
            if (this != null && career is not null && CareerConnection.Find<QuorPlayerProfileService>() is { } service)
            {
                service.PerformGetConnectedFriends(
                    career,
                    [.. SocialManager.FriendsManager.Friends.Take(MaxRequestedFriends)],
                    OnConnectedFriends
                );
            }
        });

    private void OnConnectedFriends(bool isSuccess, Friend[]? connected, Friend[]? others)
    {
        // Don't replace search results.
        if (!isSuccess || this == null || _searchField is { Text.Length: > 0 })
            return;
        _connectedFriends.UnionWith((connected ?? []).Select(static friend => friend.Key));
        SetPlayersInfo(SortByPlaying(SocialManager.FriendsManager.Friends, friend => _connectedFriends.Contains(friend.Key)));
    }
}

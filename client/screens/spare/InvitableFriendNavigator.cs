/*
 * Fetches the player's invitable Facebook friends and shows them, filtered by a search, in a grid
 * that asks for its rows through callbacks. Init starts the fetch, and its answer is stored in
 * full and shown through RefreshGridLayout, which a search also uses to replace the visible set.
 * OnRowInit looks up the friends of a row in that set by position. The selection is held here and
 * not in the cards, so it survives scrolling and new searches until the component is disabled.
 */
using MessageBoard;
using Social;
using SocialGameplay;

namespace Zorvik.UI;

/// <summary>Lists the friends that the player can invite, with two cards per row.</summary>
public sealed class InvitableFriendNavigator : Component
{
    private const int MaxFriends = 500;

    [Authored]
    internal GridLayoutGroupDynamic _gridLayout = null!;

    [Authored]
    internal SceneObject? _friendsNotFoundPanel;

    [Authored]
    internal TextField? _searchField;

    /// <summary>
    /// Decides which cards are drawn as selected. It can contain friends that the current search
    /// hides.
    /// </summary>
    private readonly List<FacebookInvitableFriend> _invitableFriendsSelected = [];
    private FacebookInvitableFriend[] _invitableFriends = [];
    /// <summary>
    /// The friends that the grid shows now. Row n shows the entries 2n and 2n + 1.
    /// </summary>
    private List<FacebookInvitableFriend> _currentSet = [];
    private AsyncOperationWaiting? _operationWaiter;

    public GridLayoutGroupDynamic GridLayout
    {
        get => _gridLayout;
        set => _gridLayout = value;
    }

    public SceneObject? FriendsNotFoundPanel
    {
        get => _friendsNotFoundPanel;
        set => _friendsNotFoundPanel = value;
    }

    public TextField? SearchField
    {
        get => _searchField;
        set => _searchField = value;
    }

    public IReadOnlyList<FacebookInvitableFriend> InvitableFriendsSelected => _invitableFriendsSelected;

    public void Init()
    {
        if (
            SocialGameplayManager.TryGetInstance is not { } networks
            || !networks.IsConnected(SocialType.Facebook)
            || networks.GetSocialAPI(SocialType.Facebook) is not FacebookAPI network
        )
        {
            Log.Info("[InvitableFriendNavigator] You're not connected to Facebook. This shouldn't happens. Abort");
            return;
        }
        // An earlier fetch may still be pending. Its waiter has to go first, because the field
        // holds only one and overwriting it would leave the old one without an owner.
        RemoveWaiter();
        _operationWaiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: false,
            isModal: false,
            null
        );
        if (_searchField != null)
            _searchField.Text = "";
        network.FetchInvitableFriends(MaxFriends, askForPermission: false, (result, friends) =>
        {
            // The answer can arrive after this component was destroyed, in which case the
            // comparison with null is true and the answer is ignored.
            if (this != null)
                OnInvitableFriendsFetched(result, friends);
        });
    }

    public void OnInvitableFriendsFetched(SocialAPI.ResultState result, FacebookInvitableFriend[]? friends)
    {
        RemoveWaiter();
        // A missing list becomes an empty one, so that a later search has something to filter.
        _invitableFriends = friends ?? [];
        if (result == SocialAPI.ResultState.Success)
            RefreshGridLayout([.. _invitableFriends]);
        else
            ConfirmDialogManager.TryGetInstance?.QueueDialog("SOCIAL_ERRORINVITABLEFRIENDS", null, false, false, true);
    }

    public void SelectAllFriends()
    {
        // Replaces the selection with the visible set, so friends chosen under another search are
        // dropped. The list is filled before the cards are touched: it also covers friends without
        // a row at the moment, and OnCardSelected then finds the friends already present and adds
        // no duplicates.
        _invitableFriendsSelected.Clear();
        _invitableFriendsSelected.AddRange(_currentSet);
        foreach (UiRect row in _gridLayout.RectChildrens)
            row.GetComponent<DoubleInvitableFriend>()?.SelectCards();
    }

    // Bound to the buttons and to the text field.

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

    /// <summary>
    /// Filters the full list and not the visible set, so that a shorter query can bring friends
    /// back.
    /// </summary>
    public void OnSearchEndEdit(string query) =>
        RefreshGridLayout([.. FriendNavigator.FilterByName(_invitableFriends, static friend => friend.Name, query)]);

    protected override void OnDisable()
    {
        UnbindCells();
        _invitableFriendsSelected.Clear();
    }

    protected override void OnDestroy()
    {
        RemoveWaiter();
        _invitableFriendsSelected.Clear();
        _invitableFriends = [];
        _currentSet = [];
    }

    private void RefreshGridLayout(List<FacebookInvitableFriend> friends)
    {
        // Has to be set before Reinit, since OnRowInit reads it.
        _currentSet = friends;
        // Removes the handlers before adding them again. Otherwise, each refresh would add another
        // pair and rows would be initialised several times.
        UnbindCells();
        _gridLayout.InitCell += OnRowInit;
        _gridLayout.DeInitCell += OnRowDeInit;
        // Rounds up, so 5 friends need 3 rows, the last with one card, and 0 friends need none.
        _gridLayout.NbVirtualChildren = (friends.Count + 1) / 2;
        _gridLayout.Reinit(keepPosition: false);
        if (_friendsNotFoundPanel != null)
            _friendsNotFoundPanel.SetActive(friends.Count == 0);
    }

    private void UnbindCells()
    {
        if (_gridLayout == null)
            return;
        _gridLayout.InitCell -= OnRowInit;
        _gridLayout.DeInitCell -= OnRowDeInit;
    }

    private void OnRowInit(UiRect cell, int position)
    {
        if (cell.GetComponent<DoubleInvitableFriend>() is not { } row)
            return;
        row.ItemIndex = position;
        row.Handler = GetComponentInParent<UISocialMenu>(includeInactive: true);
        // Past the end, ElementAtOrDefault gives null, which hides the card. With 5 friends, row 2
        // gets entry 4 and null.
        row.InitCards(_currentSet.ElementAtOrDefault(2 * position), _currentSet.ElementAtOrDefault(2 * position + 1));
        ReadOnlySpan<InvitableFriendGameplayCard> cards = [row.LeftCard, row.RightCard];
        foreach (InvitableFriendGameplayCard card in cards)
            if (card.InvitableFriend is { } friend)
                card.Select(_invitableFriendsSelected.Contains(friend));
        row.SetBackgroundColor(position);
        // Subscribes last, so that restoring the selection above doesn't reach OnCardSelected.
        row.SetCardSelectedEvent(OnCardSelected);
    }

    /// <summary>
    /// Undoes the subscription of OnRowInit. A reused row would otherwise report each change more
    /// than once.
    /// </summary>
    private void OnRowDeInit(UiRect cell, int position) =>
        cell.GetComponent<DoubleInvitableFriend>()?.RemoveCardSelectedEvent(OnCardSelected);

    private void OnCardSelected(IPlayerCard card, bool isSelected)
    {
        if (card is not InvitableFriendGameplayCard { InvitableFriend: { } friend } invitable)
        {
            Log.Info(
                "[InvitableFriendNavigator] OnCardSelected has been called with a card that isn't an InvitableFriendGameplayCard. Abort"
            );
            return;
        }
        if (!isSelected)
            _invitableFriendsSelected.Remove(friend);
        else if (!_invitableFriendsSelected.Contains(friend))
            _invitableFriendsSelected.Add(friend);
        if (invitable.ToggleSelected is { } toggle)
            toggle.IsOn = isSelected;
    }

    private void RemoveWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_operationWaiter);
        _operationWaiter = null;
    }
}

/*
 * Shows an invitable friend as a selectable card and joins two such cards into one row of a grid.
 * InitCards fills both halves of a row and hides a half that has no data, as happens on the right
 * when the number of friends is odd. Listeners subscribe through the row, which passes the
 * callback to both cards, and unsubscribe through it with the same callback.
 */
using Social;

namespace Zorvik.UI;

/// <summary>A friend who doesn't play yet and can be selected for an invitation.</summary>
public sealed class InvitableFriendGameplayCard : IPlayerCard
{
    [Authored]
    internal Label _friendName = null!;

    [Authored]
    internal RawImage _friendPortrait = null!;

    [Authored]
    internal Image _friendNotSelected = null!;

    [Authored]
    internal Image _friendSelected = null!;

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Toggle? _toggleSelected;

    [Authored]
    internal Color _evenColor = Color.Black;

    [Authored]
    internal Color _oddColor = Color.Black;

    public Toggle? ToggleSelected
    {
        get => _toggleSelected;
        set => _toggleSelected = value;
    }

    public FacebookInvitableFriend? InvitableFriend { get; private set; }

    public override void Init(object? data)
    {
        // Null or data of another type leaves the card as it was.
        if (data is not FacebookInvitableFriend friend)
            return;
        SceneObject.SetActive(true);
        InvitableFriend = friend;
        _friendName.Text = Label.WithoutTags(friend.Name);
        FriendGameplayCard.Show(friend.HasImage() ? friend.Image : null, _friendPortrait);
    }

    public override void Deactivate(object? data)
    {
        SceneObject.SetActive(false);
        // Releases the portrait, so that a hidden card doesn't hold on to the texture.
        _friendPortrait.Texture = null;
    }

    public void SetBackgroundColor(int position) => _background.Color = position % 2 == 0 ? _evenColor : _oddColor;

    public override void Select(bool select)
    {
        base.Select(select);
        _friendNotSelected.SceneObject.SetActive(!select);
        _friendSelected.SceneObject.SetActive(select);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        InvitableFriend = null;
    }
}

/// <summary>Two cards side by side.</summary>
public sealed class DoubleInvitableFriend : BaseGridLayoutItem
{
    [Authored]
    internal InvitableFriendGameplayCard _leftCard = null!;

    [Authored]
    internal InvitableFriendGameplayCard _rightCard = null!;

    public InvitableFriendGameplayCard LeftCard
    {
        get => _leftCard;
        set => _leftCard = value;
    }

    public InvitableFriendGameplayCard RightCard
    {
        get => _rightCard;
        set => _rightCard = value;
    }

    public void InitCards(object? leftCardData, object? rightCardData)
    {
        Fill(_leftCard, leftCardData);
        Fill(_rightCard, rightCardData);

        void Fill(InvitableFriendGameplayCard card, object? data)
        {
            // Both cards get the index of the row, so ItemIndex has to be set before InitCards is
            // called. It doesn't tell left from right.
            card.ItemIndex = ItemIndex;
            if (data is null)
                card.Deactivate(null);
            else
                card.Init(data);
        }
    }

    public void SetBackgroundColor(int position)
    {
        // The right card counts one further, so that neighbours differ. Row 0 is even then odd,
        // row 1 is odd then even, which gives a checkerboard.
        _leftCard.SetBackgroundColor(position);
        _rightCard.SetBackgroundColor(position + 1);
    }

    public void SetCardSelectedEvent(Action<IPlayerCard, bool> callback)
    {
        _leftCard.CardSelectedEvent += callback;
        _rightCard.CardSelectedEvent += callback;
    }

    public void RemoveCardSelectedEvent(Action<IPlayerCard, bool> callback)
    {
        _leftCard.CardSelectedEvent -= callback;
        _rightCard.CardSelectedEvent -= callback;
    }

    public void SelectCards()
    {
        ReadOnlySpan<InvitableFriendGameplayCard> cards = [_leftCard, _rightCard];
        // Skips a half that was hidden for lack of a friend.
        foreach (InvitableFriendGameplayCard card in cards)
            if (card.SceneObject.ActiveSelf)
                card.Select(true);
    }
}

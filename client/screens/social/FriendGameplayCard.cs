using Social;

namespace Zorvik.UI;

/// <summary>A friend in the list.</summary>
public sealed class FriendGameplayCard : IPlayerCardItem
{
    [Authored]
    internal Label _friendName = null!;

    [Authored]
    internal RawImage _friendPortrait = null!;

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Image? _socialNetwork;

    [Authored]
    internal Image? _highlightPortrait;

    [Authored]
    internal Color _evenColor = Color.Black;

    [Authored]
    internal Color _oddColor = Color.Black;

    [Authored]
    internal Sprite? _facebookIcon;

    [Authored]
    internal Sprite? _gameCenterIcon;

    [Authored]
    internal Sprite? _googlePlayIcon;

    [Authored]
    internal Image? _hasChatUnread;

    [Authored]
    internal Image? _hasBeenSponsored;

    [Authored]
    internal Image? _isConnected;

    [Authored]
    internal Image? _isDisconnected;

    private Friend? _friend;

    [Flags]
    public enum FriendFlags
    {
        None = 0,
        HasChatUnread = 1,
        HasBeenSponsored = 2,

        /// <summary>The friend has an account in this game, but may be offline.</summary>
        IsConnected = 4,
    }

    public Friend? Friend => _friend;
    public FriendNavigator? Navigator { get; set; }

    public override void Init(object? data)
    {
        _friend = data as Friend;
        if (_friend is not { } friend)
            return;
        _friendName.Text = friend.Name;
        ShowPortrait(null);
        friend.LoadImage(picture =>
        {
            // The cell may show another friend by now.
            if (this != null && ReferenceEquals(friend, _friend))
                ShowPortrait(picture);
        });
        if (_highlightPortrait != null)
            _highlightPortrait.SceneObject.SetActive(false);
        if (_socialNetwork == null)
            return;
        _socialNetwork.Sprite = friend.ApiType switch
        {
            SocialType.Facebook => _facebookIcon,
            SocialType.GameCenter => _gameCenterIcon,
            SocialType.GooglePlay => _googlePlayIcon,
            _ => null,
        };
        _socialNetwork.SceneObject.SetActive(_socialNetwork.Sprite is not null);
    }

    public override void Deactivate(object? data)
    {
        if (data is Friend friend)
        {
            ShowPortrait(null);
            friend.ReleaseImage();
        }
        _friend = null;
    }

    public void SetBackgroundColor(int index) => _background.Color = index % 2 == 0 ? _evenColor : _oddColor;

    public void SetPlayerFlags(FriendFlags flags)
    {
        Show(_hasChatUnread, flags.HasFlag(FriendFlags.HasChatUnread));
        Show(_hasBeenSponsored, flags.HasFlag(FriendFlags.HasBeenSponsored));
        Show(_isConnected, flags.HasFlag(FriendFlags.IsConnected));
        Show(_isDisconnected, !flags.HasFlag(FriendFlags.IsConnected));

        static void Show(Image? mark, bool isShown)
        {
            if (mark != null)
                mark.SceneObject.SetActive(isShown);
        }
    }

    // Called when the player clicks the card.
    public void OnFriendClick() => Navigator?.OnFriendCardClick(this);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _friend = null;
        Navigator = null;
    }

    private void ShowPortrait(Texture? picture) => Show(picture, _friendPortrait);

    /// <summary>Crops the picture to the aspect ratio of its frame, around the centre.</summary>
    internal static void Show(Texture? picture, RawImage portrait)
    {
        portrait.Enabled = picture != null;
        portrait.Texture = picture;
        if (picture == null)
            return;
        Vector2 frame = portrait.UiRect.Rect.Size;
        float frameRatio = frame.X * picture.Height;
        float pictureRatio = frame.Y * picture.Width;
        var part = new Vector2(MathF.Min(frameRatio / pictureRatio, 1f), MathF.Min(pictureRatio / frameRatio, 1f));
        portrait.UvRect = new Rect((1f - part.X) * 0.5f, (1f - part.Y) * 0.5f, part.X, part.Y);
    }
}

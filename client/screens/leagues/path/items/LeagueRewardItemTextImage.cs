/*
 * Shows a reward whose contents come from Setup. Setup stores the keys, the league and the popup
 * and starts loading the picture, and Show writes the stored values to the texts and the button.
 * Show runs from Setup if the item is already active and otherwise from OnEnable, so Setup works
 * before and after activation.
 */
using System.Globalization;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A reward with a text, a picture and optionally a popup with more information.</summary>
public sealed class LeagueRewardItemTextImage : LeagueRewardItem
{
    [Authored]
    internal LocalizedRichText _titleLocalizedText = null!;

    [Authored]
    internal LocalizedRichText _bodyLocalizedText = null!;

    [Authored]
    internal Image _image = null!;

    [Authored]
    internal SceneObject? _moreInfoRootObject;

    [Authored]
    internal Button? _moreInfoButton;

    private string _titleKey = "";
    private string _textKey = "";
    private int _leagueId = -1;
    private PopupType? _popupToOpen;

    private bool HasPopup => _popupToOpen is { } popup && popup != PopupType.Undefined;

    /// <param name="title">Key of the localized title.</param>
    /// <param name="text">Key of the localized text.</param>
    /// <param name="moreInfoPopupId">The <see cref="PopupType"/> to open for more information.</param>
    public void Setup(string title, string text, string imagePath, int leagueId, int moreInfoPopupId)
    {
        _titleKey = title;
        _textKey = text;
        _leagueId = leagueId;
        // An id that PopupType doesn't define becomes null. HasPopup is then false, as it is for
        // Undefined, and Show hides the button's root.
        _popupToOpen = Enum.IsDefined((PopupType)moreInfoPopupId) ? (PopupType)moreInfoPopupId : null;
        if (imagePath.Length > 0)
            SpriteLoaderHelper.LoadAsyncSprite(imagePath, SetSprite);
        if (SceneObject.ActiveInHierarchy)
            Show();
    }

    public void SetSprite(Sprite sprite) => SetSprite(sprite, null);

    public void SetSprite(Sprite? sprite, object? context)
    {
        // Without a sprite the image keeps its current opacity, since only a real picture sets the
        // alpha to 1.
        if (_image == null || sprite == null)
            return;
        _image.Sprite = sprite;
        _image.SetAlpha(1f);
    }

    public void OpenInfoPopup()
    {
        if (HasPopup)
            PopupManager.TryGetInstance?.ShowPopup(_popupToOpen!.Value);
    }

    protected override void OnEnable()
    {
        if (_titleKey.Length > 0)
            Show();
    }

    private void Show()
    {
        _titleLocalizedText.SetUniqueId(_titleKey);
        _bodyLocalizedText.SetUniqueId(_textKey);
        _bodyLocalizedText.AddReplacementString("%%leagueTier%%", _leagueId.ToString(CultureInfo.InvariantCulture));
        if (_moreInfoRootObject != null)
            _moreInfoRootObject.SetActive(HasPopup);
        if (!HasPopup || _moreInfoButton == null)
            return;
        // Show runs again on each activation. Removing the listener first keeps a click from
        // opening the popup more than once.
        _moreInfoButton.Clicked.RemoveListener(OpenInfoPopup);
        _moreInfoButton.Clicked.AddListener(OpenInfoPopup);
    }
}

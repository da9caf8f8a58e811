/*
 * Fills one grid cell with a page and loads its picture in the background. The grid can use a cell
 * for several pages in turn, so InitializeItem must replace all that the last page left behind.
 * Input goes to the WhatsNewContent given there, which decides whether to swipe or close.
 */
using Zorvik.AsyncResources;
using Zorvik.UI;

namespace WhatsNew;

/// <summary>A page of a full-screen message, with a title, a text and an image.</summary>
public sealed class WhatsNewItem : BaseGridLayoutItem, ICancelHandler
{
    [Authored]
    internal Button _closeButton = null!;

    [Authored]
    internal Label _title = null!;

    [Authored]
    internal Label _body = null!;

    [Authored]
    internal Image _image = null!;

    private readonly ResourceData _picture = new();
    private WhatsNewContent? _content;
    private RoutineEx? _loading;

    public void InitializeItem(WhatsNewContent content, WhatsNewPage page, bool lastItem)
    {
        _content = content;
        _closeButton.SceneObject.SetActive(lastItem);
        _title.Text = page.GetTitle();
        _body.Text = page.GetBody();
        // Hidden until OnImageLoaded, so the picture of an earlier page isn't shown with the new
        // text. A page without a picture stays that way.
        _image.Enabled = false;
        // Stops the load for the cell's former page, whose picture could otherwise arrive late and
        // appear on this one.
        RoutineManager.Stop(_loading);
        if (page.ImageResourcePath.AssetPath.Length > 0)
        {
            _loading = RoutineManager.Start(
                _picture.LoadAssetRoutine<Texture>(page.ImageResourcePath, (texture, _) => OnImageLoaded(texture), null)
            );
        }
    }

    public void OnImageLoaded(Texture? texture)
    {
        // The load may have given no texture, or the image may be destroyed by now.
        if (texture == null || _image == null)
            return;
        _image.Enabled = true;
        _image.Sprite = UIHelpers.Texture2dToSprite(texture);
    }

    /// <summary>Bound to the button.</summary>
    public void OnCloseButtonPressed() => FullscreenMessageManager.Instance.CloseMessage();

    public void ReleaseItem()
    {
        // Drops only the sprite. The loaded resource is held until OnDestroy.
        if (_image != null)
            _image.Sprite = null;
    }

    public override void OnSubmit(EventData data)
    {
        _content?.OnSubmitItem(this);
        base.OnSubmit(data);
    }

    public void OnCancel(EventData data)
    {
        data.Use();
        _content?.OnCancelItem(this);
    }

    public override void GoToItem(GridLayoutGroupDynamic? gridLayout, int itemIndex)
    {
        if (gridLayout == null || _content == null || itemIndex < 0 || itemIndex >= gridLayout.NbVirtualChildren)
            return;
        // Only the direction counts: going from item 1 to item 4 swipes one page.
        if (itemIndex > ItemIndex)
            _content.SwipeRight();
        else if (itemIndex < ItemIndex)
            _content.SwipeLeft();
    }

    protected override void OnDestroy()
    {
        // The load must stop before the resource it writes to is deleted.
        RoutineManager.Stop(_loading);
        _picture.Delete();
        ReleaseItem();
        base.OnDestroy();
    }
}

using Zorvik.UI;

/// <summary>A card with new content. The confirm key shows the next card. On the last card, it closes the menu.</summary>
public sealed class UIMapNewStuffItem : BaseScrollRectSnapItem
{
    /// <summary>The button on the last card.</summary>
    [Authored]
    internal SceneObject _closeButton = null!;

    [Authored]
    internal Label _textTitle = null!;

    [Authored]
    internal Label _textBody = null!;

    [Authored]
    internal Image _image = null!;

    private MapNewStopItemInfos? _infos;
    private ScrollRectSnap? _snap;
    private Listeners<Action> _closeButtonEvent;

    public event Action CloseButton
    {
        add => _closeButtonEvent.Add(value);
        remove => _closeButtonEvent.Remove(value);
    }

    public void InitializeItem(MapNewStopItemInfos infos, bool isLast, ScrollRectSnap scrollRectSnap, int index)
    {
        _infos = infos;
        _snap = scrollRectSnap;
        ItemIndex = index;
        if (infos.Sprite is null)
            infos.SpriteLoaded += OnSpriteLoaded;
        InitializeSprite(infos.Sprite);
        _textTitle.Text = infos.TextTitle;
        _textBody.Text = infos.TextBody;
        _closeButton.SetActive(isLast);
    }

    public void InitializeSprite(Sprite? sprite)
    {
        _image.SceneObject.SetActive(sprite is not null);
        _image.Sprite = sprite;
    }

    public void Uninit()
    {
        if (_infos is { } infos)
            infos.SpriteLoaded -= OnSpriteLoaded;
        _infos = null;
        _closeButtonEvent = default;
        if (_image != null)
            _image.Sprite = null;
    }

    public override void OnSubmit(EventData data)
    {
        if (_snap is { } snap && !snap.IsOnLastItem())
            GetComponentInParent<UIMapNewStuffMenu>()?.ScrollToNext();
        else
            _closeButtonEvent.Alive?.Invoke();
        base.OnSubmit(data);
    }

    // Bound to the button.
    public void OnCloseButton() => _closeButtonEvent.Alive?.Invoke();

    protected override void OnDestroy()
    {
        Uninit();
        base.OnDestroy();
    }

    private void OnSpriteLoaded(Sprite sprite)
    {
        if (_infos is { } infos)
            infos.SpriteLoaded -= OnSpriteLoaded;
        InitializeSprite(sprite);
    }
}

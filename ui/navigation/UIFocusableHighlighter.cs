using Zorvik.Inputs;

/// <summary>The frame around the selected control. It is positioned by the highlighter manager.</summary>
public sealed class UIFocusableHighlighter : Component
{
    [Authored]
    internal Image _image = null!;

    [Authored]
    internal Sprite _spriteNormal = null!;

    /// <summary>A sprite with space for a button icon at its edge. If null, the normal sprite is used.</summary>
    [Authored]
    internal Sprite? _spriteForInputIcon;

    [Authored]
    internal Sprite? _spriteOnlyCorner;

    private bool _activated = true;
    private bool _canActivate = true;

    public Image Image => _image;
    public UiRect RectTransform => (UiRect)Transform;

    /// <summary>Sets whether to show the frame. It stays hidden while <see cref="CanActivate"/> forbids it.</summary>
    public void Activate(bool enable)
    {
        _activated = enable;
        ShowOrHide();
    }

    /// <summary>Sets whether the frame may be shown.</summary>
    public void CanActivate(bool enable)
    {
        _canActivate = enable;
        ShowOrHide();
    }

    public void UpdateSprite(SceneObject? selectable) =>
        _image.Sprite = SpriteFor(selectable) is { } special && special != null ? special : _spriteNormal;

    private Sprite? SpriteFor(SceneObject? selectable)
    {
        if (selectable == null)
            return null;
        if (selectable.GetComponent<UIFocusableHighlighterOptions>()?.SelectionShape == SelectionShapeType.OnlyCorner)
            return _spriteOnlyCorner;
        return selectable.GetComponentInChildren<IMultiplatformButton>() is { IsActive: true } ? _spriteForInputIcon : null;
    }

    private void ShowOrHide()
    {
        if (SceneObject == null)
            return;
        bool isShown = _activated && _canActivate;
        if (isShown)
            _image.Enabled = true;
        SceneObject.SetActive(isShown);
    }
}

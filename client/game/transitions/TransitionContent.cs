/*
 * Picks a random background and places the logo when Initialize is called. Without backgrounds or
 * a background image the sprite stays as it is, and without a logo or canvas nothing is moved.
 */
using Zorvik.UI;

namespace Transitions;

/// <summary>The images of a loading screen: one of several backgrounds, and a logo.</summary>
public class TransitionContent : IMenu
{
    public enum LogoPosition
    {
        Center = 0,
        TopLeft = 1,
    }

    [Authored]
    internal List<Sprite> _backgroundList = [];

    [Authored]
    internal Image? _background;

    [Authored]
    internal Image? _logo;

    [Authored]
    internal LogoPosition _position;

    public virtual void Initialize()
    {
        if (_backgroundList.Count > 0 && _background != null)
            _background.Sprite = _backgroundList[SharedRandom.Range(0, _backgroundList.Count)];
        SetupLogo();
    }

    protected override void OnDestroy()
    {
        _backgroundList.Clear();
        base.OnDestroy();
    }

    private void SetupLogo()
    {
        if (_logo == null || (Canvas ?? LookForCanvasInParent()) is not { } canvas)
            return;
        // Half of the free space moves a centered logo to the edge: a 400x200 logo on a 1920x1080
        // canvas goes to (-760, 440) for TopLeft.
        Vector2 free = ((UiRect)canvas.Transform).Rect.Size - _logo.UiRect.Rect.Size;
        _logo.UiRect.LocalPosition = _position == LogoPosition.Center ? Vector3.Zero : new Vector3(-free.X / 2f, free.Y / 2f, 0f);
    }
}

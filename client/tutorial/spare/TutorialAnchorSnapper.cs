namespace Zorvik.Kivo.Tutorial;

/// <summary>Places a frame around a control, slightly larger than the control.</summary>
public sealed class TutorialAnchorSnapper : Component
{
    [Authored]
    internal UiRect? _target;

    /// <summary>Margin on each side.</summary>
    [Authored]
    internal float _offset;

    public void Snap()
    {
        if (_target == null || Transform is not UiRect rect)
            return;
        rect.SetParent(_target, keepWorldPlace: false);
        // Place the frame behind the target's own children.
        rect.SetAsFirstSibling();
        rect.LocalScale = Vector3.One;
        rect.Set(Vector2.Zero, Vector2.One, Vector2.Zero, new Vector2(2f * _offset, 2f * _offset));
    }

    protected override void OnFirstFrame() => Snap();

    protected override void OnDestroy() => _target = null;
}

namespace Zorvik.Kivo.Tutorial;

/// <summary>Lays a frame around a control, a little larger than that.</summary>
public sealed class TutorialAnchorSnapper : Component
{
    [Authored(Optional = true)] internal UiRect? _target;

    /// <summary>Distance on every side.</summary>
    [Authored] internal float _offset;

    public void Snap()
    {
        if (_target == null || Transform is not UiRect rect) return;
        rect.SetParent(_target, keepWorldPlace: false);
        // Behind what the target itself holds.
        rect.SetAsFirstSibling();
        rect.LocalScale = Vector3.One;
        rect.Set(Vector2.Zero, Vector2.One, Vector2.Zero, new Vector2(2f * _offset, 2f * _offset));
    }

    protected override void OnFirstFrame() => Snap();

    protected override void OnDestroy() => _target = null;
}

namespace Engine;

/// <summary>Draws an offset copy in one colour behind the graphic on its object.</summary>
public class Shadow : UiBehaviour, IMeshHook
{
    private const float MaxOffset = 600f;

    [Authored]
    internal Color _effectColor = new(0f, 0f, 0f, 0.5f);

    [Authored]
    internal Vector2 _effectDistance = new(1f, -1f);

    public Color EffectColor
    {
        get => _effectColor;
        set
        {
            _effectColor = value;
            Refresh();
        }
    }

    public Vector2 EffectDistance
    {
        get => _effectDistance;
        set
        {
            _effectDistance = new Vector2(Maths.Clamp(value.X, -MaxOffset, MaxOffset), Maths.Clamp(value.Y, -MaxOffset, MaxOffset));
            Refresh();
        }
    }

    /// <summary>Adds the shadow, whose opacity follows the graphic's.</summary>
    void IMeshHook.ModifyMesh(UiMesh mesh) => mesh.AddBehind(_effectDistance, _effectColor);

    protected override void OnEnable() => Refresh();

    protected override void OnDisable() => Refresh();

    private void Refresh()
    {
        if (GetComponent<Graphic>() is { } graphic)
            graphic.MarkVerticesDirty();
    }
}

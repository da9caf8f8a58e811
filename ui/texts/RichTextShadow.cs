/*
 * Draws a shadow by adding a shifted copy of the glyphs to the label's own vertices.
 * ModifyVertices does this work as the glyph hook. The property setters and the enabling and
 * disabling of the component only mark the label's vertices as dirty.
 */
namespace Zorvik.UI;

/// <summary>Adds a shadow to a text, with an offset and in one colour.</summary>
public sealed class RichTextShadow : UiBehaviour, IGlyphHook
{
    private const float MaxDistance = 600f;
    private const int Corners = 4;

    [Authored]
    internal Color _effectColor = new(0f, 0f, 0f, 0.5f);

    [Authored]
    internal Vector2 _effectDistance = new(1f, -1f);

    [Authored]
    internal Label? _richText;

    public Label? RichText
    {
        get => _richText;
        set => _richText = value;
    }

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
            // Limited before the comparison: if X is already 600, setting it to 900 changes
            // nothing and causes no update.
            var distance = new Vector2(Maths.Clamp(value.X, -MaxDistance, MaxDistance), Maths.Clamp(value.Y, -MaxDistance, MaxDistance));
            if (distance == _effectDistance)
                return;
            _effectDistance = distance;
            Refresh();
        }
    }

    /// <summary>Copies the settings of a shadow. They take effect when the text is next updated.</summary>
    public void ImportSettingsFromShadow(Shadow shadow)
    {
        _effectDistance = shadow.EffectDistance;
        _effectColor = shadow.EffectColor;
    }

    /// <summary>Doubles the vertices. The first half is the shadow.</summary>
    public void ModifyVertices(ref UiVertex[] vertices, int characterCount)
    {
        int count = characterCount * Corners;
        // Three characters have 12 vertices, so the array needs 24. Resizing keeps the existing
        // vertices, and an array that already has the right length is reused.
        if (vertices.Length != 2 * count)
            Array.Resize(ref vertices, 2 * count);
        Color32 color = _effectColor;
        var distance = new Vector3(_effectDistance.X, _effectDistance.Y, 0f);
        for (int i = 0; i < count; i++)
        {
            // The original must be copied to the second half before it is changed, or the text
            // would be shifted and coloured too. With 12 vertices, vertex 0 goes to 12. The text
            // comes after the shadow so that it is drawn on top.
            vertices[count + i] = vertices[i];
            vertices[i].Position += distance;
            vertices[i].Color = color;
        }
    }

    protected override void OnEnable() => Refresh();

    /// <summary>
    /// The shadow is part of the label's mesh, so it only disappears when the vertices are rebuilt.
    /// </summary>
    protected override void OnDisable() => Refresh();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _richText = null;
    }

    private void Refresh()
    {
        if (_richText != null)
            _richText.MarkVerticesDirty();
    }
}

namespace Zorvik.UI;

/// <summary>Keeps the text on its object exactly as wide as its content.</summary>
public sealed class AutoWidthRichText : Component
{
    private Label? _richTextComponent;

    /// <summary>Width of the content that was measured last.</summary>
    private float _lastWidth = -1f;

    protected override void OnFirstFrame() => Fit();

    protected override void OnLateFrame() => Fit();

    private void Fit()
    {
        if (_richTextComponent == null) _richTextComponent = GetComponent<Label>();
        if (_richTextComponent == null || _richTextComponent.PreferredWidth == _lastWidth) return;
        _lastWidth = _richTextComponent.PreferredWidth;
        _richTextComponent.UiRect.SetSize(UiAxis.Horizontal, _lastWidth);
    }
}

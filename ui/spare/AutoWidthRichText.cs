namespace Zorvik.UI;

/// <summary>Keeps the label on this object as wide as its text.</summary>
public sealed class AutoWidthRichText : Component
{
    private Label? _richTextComponent;

    /// <summary>The width at the last measurement.</summary>
    private float _lastWidth = -1f;

    protected override void OnFirstFrame() => Fit();

    protected override void OnLateFrame() => Fit();

    private void Fit()
    {
        if (_richTextComponent == null)
            _richTextComponent = GetComponent<Label>();
        if (_richTextComponent == null || _richTextComponent.PreferredWidth == _lastWidth)
            return;
        _lastWidth = _richTextComponent.PreferredWidth;
        _richTextComponent.UiRect.SetSize(UiAxis.Horizontal, _lastWidth);
    }
}

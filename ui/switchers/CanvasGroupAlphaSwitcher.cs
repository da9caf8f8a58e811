/*
 * Sets the alpha of a canvas group from a bool or from an index into a list. Both classes let the
 * base class record the state, even if no group is assigned.
 */
namespace Zorvik.UI;

/// <summary>Switches the opacity of a canvas group.</summary>
public sealed class CanvasGroupAlphaSwitcher : Switcher
{
    [Authored]
    internal CanvasGroup? _canvasGroup;

    [Authored]
    internal float _onAlphaValue = 1f;

    [Authored]
    internal float _offAlphaValue;

    public override void Switch(bool isOn)
    {
        base.Switch(isOn);
        if (_canvasGroup != null)
            _canvasGroup.Alpha = isOn ? _onAlphaValue : _offAlphaValue;
    }
}

public sealed class CanvasGroupAlphaMultiSwitcher : MultiSwitcher
{
    [Authored]
    internal CanvasGroup? _canvasGroup;

    [Authored]
    internal float[] _alphaValues = [];

    public override void Switch(int index)
    {
        // Checked before the base call, so that a rejected index changes neither CurrentIndex nor
        // the alpha.
        if (!IsValidIndex(index, _alphaValues.Length))
            return;
        base.Switch(index);
        if (_canvasGroup != null)
            _canvasGroup.Alpha = _alphaValues[index];
    }
}

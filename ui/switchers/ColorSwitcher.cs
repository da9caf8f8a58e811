/// <summary>Switches between two colours.</summary>
public abstract class ColorSwitcher : Switcher
{
    [Authored]
    internal Color _onColor;

    [Authored]
    internal Color _offColor;

    // Whether to switch on or off in the first frame. If both are true, the switcher is on.
    [Authored]
    internal bool _startOn;

    [Authored]
    internal bool _startOff;

    public override void Switch(bool isOn)
    {
        base.Switch(isOn);
        SetColor(isOn ? _onColor : _offColor);
    }

    public abstract void SetColor(Color color);

    protected override void OnFirstFrame()
    {
        if (_startOff)
            Switch(false);
        if (_startOn)
            Switch(true);
    }
}

/// <summary>Switches between several colours.</summary>
public abstract class ColorMultiSwitcher : MultiSwitcher
{
    [Authored]
    internal Color[] _colors = [];

    public override void Switch(int index)
    {
        if (!IsValidIndex(index, _colors.Length))
            return;
        base.Switch(index);
        SetColor(_colors[index]);
    }

    public abstract void SetColor(Color color);
}

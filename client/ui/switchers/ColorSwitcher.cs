/// <summary>Gives something one of two colours.</summary>
public abstract class ColorSwitcher : Switcher
{
    [Authored] internal Color _onColor, _offColor;

    /// <summary>Switches by itself in the first frame. On wins.</summary>
    [Authored] internal bool _startOn, _startOff;

    public override void Switch(bool isOn)
    {
        base.Switch(isOn);
        SetColor(isOn ? _onColor : _offColor);
    }

    public abstract void SetColor(Color color);

    protected override void OnFirstFrame()
    {
        if (_startOff) Switch(false);
        if (_startOn) Switch(true);
    }
}

/// <summary>Gives something one of several colours.</summary>
public abstract class ColorMultiSwitcher : MultiSwitcher
{
    [Authored] internal Color[] _colors = [];

    public override void Switch(int index)
    {
        if (!IsValidIndex(index, _colors.Length)) return;
        base.Switch(index);
        SetColor(_colors[index]);
    }

    public abstract void SetColor(Color color);
}

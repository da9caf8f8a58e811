/// <summary>Base class of UI elements with two looks.</summary>
public abstract class Switcher : Component
{
    [Authored]
    internal bool _isOn;

    public bool IsOn => _isOn;

    public virtual void Switch(bool isOn) => _isOn = isOn;
}

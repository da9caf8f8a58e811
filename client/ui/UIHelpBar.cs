using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>What a screen may ask the help bar for.</summary>
public enum HelpBarType
{
    None = 0,
    DefaultMenuNoBackground = 505,
}

/// <summary>A line at the screen's edge that tells how to go on with keys or a gamepad.</summary>
public sealed class UIHelpBar : Component
{
    [Authored] internal SceneObject _root = null!;
    [Authored] internal LocalizedRichText[] _items = [];

    public HelpBarType CurrentHelpbarType { get; private set; }

    public void SetHelpBarType(HelpBarType type)
    {
        CurrentHelpbarType = type;
        _root.SetActive(type != HelpBarType.None);
    }

    protected override void OnEnable()
    {
        SetHelpBarType(CurrentHelpbarType);
        InputManager.MainInputStyleChangedEvent += NameControls;
    }

    protected override void OnDisable() => InputManager.MainInputStyleChangedEvent -= NameControls;

    private void NameControls(InputStyle old, InputStyle now)
    {
        foreach (LocalizedRichText item in _items) item.SetUniqueId(item.Identifier);
    }
}

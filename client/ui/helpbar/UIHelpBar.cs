using Zorvik.Inputs;
using static HelpBarSettings;

namespace Zorvik.UI;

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

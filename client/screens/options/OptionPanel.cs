using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>One subject of the options.</summary>
public abstract class OptionPanel : Component
{
    [Authored] internal UIOptionMenu.OptionCategory _category = UIOptionMenu.OptionCategory.Audio;
    [Authored(Optional = true)] internal Button? _tab;

    private BaseUIHandler? _parentMenu;

    public UIOptionMenu.OptionCategory Category { get => _category; set => _category = value; }

    /// <summary>Opens the panel.</summary>
    public Button? Tab { get => _tab; set => _tab = value; }

    public BaseUIHandler? ParentMenu { get => _parentMenu; set => _parentMenu = value; }

    protected static PreferencesProfile? PreferencesProfile => GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile;

    /// <summary>There is something to choose on it.</summary>
    public virtual bool IsAvailable => true;

    /// <summary>The panel is shown.</summary>
    public virtual void InitializePanel()
    {
    }

    /// <summary>The player leaves it.</summary>
    public virtual void TerminatePanel()
    {
    }

    /// <summary>What keys and gamepads select first.</summary>
    public virtual SceneObject? GetFirstSelectable() => null;

    protected override void OnDestroy() => _parentMenu = null;
}

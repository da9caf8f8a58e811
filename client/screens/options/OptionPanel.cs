using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>One category of the options.</summary>
public abstract class OptionPanel : Component
{
    [Authored]
    internal UIOptionMenu.OptionCategory _category = UIOptionMenu.OptionCategory.Audio;

    [Authored]
    internal Button? _tab;

    private BaseUIHandler? _parentMenu;

    public UIOptionMenu.OptionCategory Category
    {
        get => _category;
        set => _category = value;
    }

    /// <summary>The button that opens the panel.</summary>
    public Button? Tab
    {
        get => _tab;
        set => _tab = value;
    }

    public BaseUIHandler? ParentMenu
    {
        get => _parentMenu;
        set => _parentMenu = value;
    }

    protected static PreferencesProfile? PreferencesProfile => GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile;

    /// <summary>Whether the panel has any options.</summary>
    public virtual bool IsAvailable => true;

    /// <summary>Called when the panel is shown.</summary>
    public virtual void InitializePanel() { }

    /// <summary>Called when the panel is closed.</summary>
    public virtual void TerminatePanel() { }

    /// <summary>Returns the first selection for keys and gamepads.</summary>
    public virtual SceneObject? GetFirstSelectable() => null;

    protected override void OnDestroy() => _parentMenu = null;
}

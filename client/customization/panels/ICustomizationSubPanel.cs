using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>A part of the paint shop. The garage's page shows one at a time, and the way back leads through it.</summary>
public abstract class ICustomizationSubPanel : Component, IBackButtonUser
{
    private CustoPanelPreviewer? _parentPanel;

    public CustoPanelPreviewer? ParentPanel => _parentPanel != null ? _parentPanel : null;
    public bool IsDisplayed { get; private set; }

    /// <summary>Keys and gamepads begin there.</summary>
    public abstract SceneObject? FirstSelectable { get; }

    public virtual void OnBackButtonClicked() => ParentPanel?.OnBackButtonClicked();

    public virtual void Init(CustoPanelPreviewer parentPanel) => _parentPanel = parentPanel;

    public virtual void Display()
    {
        BackButton.TryGetInstance?.RegisterUser(this);
        IsDisplayed = true;
    }

    public virtual void Hide()
    {
        if (IsDisplayed) BackButton.TryGetInstance?.UnregisterUser(this);
        IsDisplayed = false;
    }

    public abstract CustomizationPanelType GetPanelType();

    public CustoFreeCameraManager? GetCustoFreeCameraManager() => ParentPanel?.CustoFreeCameraManager;

    /// <summary>Whoever was never opened doesn't hear of his own end.</summary>
    public void OnParentPanelDestroyed()
    {
        if (_parentPanel is not null) Teardown();
    }

    protected sealed override void OnDestroy()
    {
        Teardown();
        base.OnDestroy();
    }

    /// <summary>Comes once or twice.</summary>
    protected virtual void Teardown() => _parentPanel = null;
}

using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>A panel of the customization menu. Only one panel is open at a time. The open panel handles the back button.</summary>
public abstract class ICustomizationSubPanel : Component, IBackButtonUser
{
    private CustoPanelPreviewer? _parentPanel;

    public CustoPanelPreviewer? ParentPanel => _parentPanel.Alive;
    public bool IsDisplayed { get; private set; }

    /// <summary>Initial selection for keyboards and gamepads.</summary>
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
        if (IsDisplayed)
            BackButton.TryGetInstance?.UnregisterUser(this);
        IsDisplayed = false;
    }

    public abstract CustomizationPanelType GetPanelType();

    public CustoFreeCameraManager? GetCustoFreeCameraManager() => ParentPanel?.CustoFreeCameraManager;

    /// <summary>Releases the panel. Needed because a panel that has never been active doesn't get OnDestroy.</summary>
    public void OnParentPanelDestroyed()
    {
        if (_parentPanel is not null)
            Teardown();
    }

    protected sealed override void OnDestroy()
    {
        Teardown();
        base.OnDestroy();
    }

    /// <summary>Releases the panel. Can be called twice.</summary>
    protected virtual void Teardown() => _parentPanel = null;
}

using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The menu context of the rewind panel. While the panel is open, the rewind keys move through the recorded race.</summary>
public sealed class RewindUIMenuContext : MenuContext
{
    public RewindUIMenuContext(UIRewind rewind, MenuContext? ownerContext)
        : base(rewind, ownerContext)
    {
        CanInteract = true;
        IsUsingMenu = false;
    }

    public UIRewind? RewindMenu => Handler as UIRewind;

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        EnableKeys(true);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        EnableKeys(false);
    }

    public override bool ShouldShowBackButton() => true;

    /// <summary>Shows the normal menu help while the shop for rewinds is open.</summary>
    public override void SetupHelpBar() =>
        GameInputModule.SetHelpBarType(
            RewindMenu?.ShopPopUp.ActiveInHierarchy == true
                ? HelpBarSettings.HelpBarType.DefaultMenuNoBackground
                : HelpBarSettings.HelpBarType.Rewind
        );

    protected override void _OnCancel(EventData? data)
    {
        if (RewindMenu is not { } panel)
            return;
        if (panel.ShopPopUp.ActiveInHierarchy)
            panel.OnBuyCancel();
        else
            panel.OnCancelButtonPressed();
    }

    protected override void _OnInteract(EventData? data)
    {
        base._OnInteract(data);
        if (RewindMenu is not { } panel)
            return;
        if (!panel.ShopPopUp.ActiveInHierarchy)
        {
            panel.OnValidateButtonPressed();
            return;
        }
        panel.OnBuyButton();
        panel.OnBuyRewindButtonPressed();
    }

    private static void EnableKeys(bool areEnabled)
    {
        if (Race.Rewind.TryGetInstance is { } rewind)
            rewind.DisableInput = !areEnabled;
    }
}

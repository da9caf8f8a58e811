using Purchase;

namespace Zorvik.UI;

/// <summary>A cell in the cash shop's list. It shows the pack that was set last.</summary>
public abstract class ICashShopPack : BaseGridLayoutItem
{
    private bool _shouldInit;

    protected CashShopPackDescription? CurrentPack { get; private set; }
    protected Sprite? BackgroundToDisplay { get; private set; }
    protected CashShopCategory Category { get; private set; }

    public void ConfigurePack(CashShopPackDescription packToDisplay, Sprite? backgroundToDisplay, CashShopCategory category)
    {
        CurrentPack = packToDisplay;
        BackgroundToDisplay = backgroundToDisplay;
        Category = category;
        _shouldInit = true;
    }

    // Bound to the pack's button.
    public void OnPurchaseButtonPressed()
    {
        if (CurrentPack is { } pack)
            CashShopManager.TryGetInstance?.PurchasePack(pack, OnPackPurchased, null);
    }

    public virtual string GetImagePath(string imageName) => "";

    protected abstract void InitializePack();

    protected virtual void OnPackPurchased(PurchaseResult result) { }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (!_shouldInit)
            return;
        InitializePack();
        _shouldInit = false;
    }

    protected override void OnDestroy()
    {
        CurrentPack = null;
        BackgroundToDisplay = null;
        base.OnDestroy();
    }
}

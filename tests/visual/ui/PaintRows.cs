/*
 * Shows scrolling lists of liveries, stickers and paints from the customization catalog. Show
 * fills the three lists, selects an item in each and then displays them all. Add is shared by the
 * texture lists: it creates an item, marks it by its unlocking type and starts to load its icon.
 */
using Purchase;
using Store;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization.UI;

namespace Zorvik.Visual;

internal sealed class PaintRows : GameScreen
{
    public override string Shows => "lists of liveries, stickers and paints: some are locked, some have a price";

    protected override void Show()
    {
        KivoCustomizationDescription records = Database.DatabaseManager.Instance.GetCatalog<KivoCustomizationCatalog>()!.Description!;
        CustoTextureScrollList liveries = PaintLists.AddTextures(Place).At(UiAnchor.TopCenter, 0f, -80f, 1760f, PaintLists.TextureHeight);
        foreach (MasterLiveryDescription livery in records.MasterLiveriesDescs.Values)
            Add(liveries, livery, livery.IsVipOnly);
        CustoTextureScrollList stickers = PaintLists.AddTextures(Place).At(UiAnchor.TopCenter, 0f, -320f, 1760f, PaintLists.TextureHeight);
        // A plain black entry with ID -1 comes before the catalog's stickers, so index 0, selected
        // below, is this one.
        stickers.AddItem("", "", -1, isSelectable: true).DisplayAsPlain(Color.Black);
        // The ratio set here replaces the 4 that Add gives to every item: 2 for rectangular
        // stickers, 1 for the others.
        foreach (KivoStickerDescription sticker in records.StickersDescs.Values.Reverse())
            Add(stickers, sticker, isVIP: false).SetImageRatio(sticker.IsRectangular ? 2f : 1f);
        CustoColorScrollList colors = PaintLists.AddColors(Place).At(UiAnchor.TopCenter, 0f, -560f, 1760f, PaintLists.ColorHeight);
        foreach (KivoCustomizationColorDescription color in records.MasterLiveryColorsDescs)
        {
            colors.AddItem(
                color.Color,
                color.UniqueID,
                isDefault: color.UniqueID == 4,
                color.IsShiny,
                color.ShinyColor,
                color.IsVipOnly,
                color.AlwaysOnTopList
            );
        }
        liveries.SelectItem(2);
        stickers.SelectItem(0);
        // Selection goes by position, so the paint with ID 31 is first translated to its index in
        // the displayed order.
        colors.SelectItem(colors.IndexOfDisplayedItem(31), focus: true);
        foreach (ISelectionScrollList list in new ISelectionScrollList[] { liveries, stickers, colors })
            list.Display();
    }

    private static CustoTextureScrollListItem Add(CustoTextureScrollList list, KivoCustomizationTextureDescription thing, bool isVIP)
    {
        CustoTextureScrollListItem item = list.AddItem(
            thing.IconPath.AssetPath,
            thing.IconPath.BundlePath,
            thing.UniqueID,
            thing.UnlockingType == UnlockingType.AlwaysUnlocked,
            isVIP
        );
        item.SetImageRatio(4f);
        if (thing.UnlockingType == UnlockingType.HighestLeague)
            item.DisplayAsUnlockedWithLeague(thing.HighestLeagueToUnlock);
        if (thing.UnlockingType == UnlockingType.Tickets)
            item.DisplayAsPurchasable(new QuorInGameStoreItem(thing, [], Color.White));
        // The icon loads in a routine, so the item is returned and can be changed before the
        // picture arrives.
        RoutineManager.Start(item.LoadIconRoutineAssetBundle());
        return item;
    }
}

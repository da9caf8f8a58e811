using Database;
using Purchase;
using Store;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI.old;
using Zorvik.UI;
using SectionView = Zorvik.Kivo.Shop.UI.ScrollRectSnap;

namespace Zorvik.Visual;

/// <summary>What the shop had before its pages.</summary>
internal sealed class EarlierShop : GameScreen
{
    private const float ViewWidth = 1100f, ViewHeight = 420f, ButtonWidth = 340f;

    private static readonly string[] _sections = ["Parts", "Teams", "Tickets"], _advertised = ["kivo.points.small", "kivo.points.huge"];

    public override string Shows => "the older shop: sections that glide into sight by their buttons or after a drag, one that is closed, and offers on the duel's page";

    protected override void Show()
    {
        SectionView view = AddSections();
        HorizontalLayout row = UiKit.Row(Place).At(UiAnchor.TopCenter, 0f, -80f, ViewWidth, UiStyle.ButtonHeight);
        for (int i = 0; i < _sections.Length; i++)
        {
            ButtonClassic button = UiKit.Button(row, _sections[i]).Sized(ButtonWidth, UiStyle.ButtonHeight).Calls(view.ScrollToSection, i);
            var part = button.SceneObject.AddComponent<IShopPanelLayout>();
            (part._button, part._disablingPanel) = (button, UiKit.Panel(button, UiStyle.Ink.WithAlpha(0.7f), UiStyle.Slant, name: "Closed").Fill().SceneObject);
            part.Init(KivoPlayerProfile.Current);
            if (i < 2) part.Enable();
            else part.Disable();
        }
        AddOffers();
        view.ScrollToSection(1);
    }

    private SectionView AddSections()
    {
        UiRect place = UiKit.Box(Place, "Sections").At(UiAnchor.TopCenter, 0f, -180f, ViewWidth, ViewHeight);
        place.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(place, null, UiStyle.Ink, "Ground").Fill().CatchesPointers = true;
        var view = place.SceneObject.AddComponent<SectionView>();
        UiRect content = UiKit.Box(place, "Content");
        content.Pivot = new Vector2(0f, 0.5f);
        content.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        (view.Content, view.Vertical, view._rectTransform, view._lerpDeltaTime) = (content, false, place, 0f);
        view._contentTransforms = [.. _sections.Select((name, i) =>
        {
            Image section = UiKit.Panel(content, i == 1 ? UiStyle.Accent : UiStyle.Raised, name: name);
            section.UiRect.Pivot = new Vector2(0f, 0.5f);
            section.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), new Vector2(i * ViewWidth, 0f), new Vector2(ViewWidth, 0f));
            UiKit.Text(section, UiStyle.Title, name, alignment: UiAnchor.MiddleCenter).Fill();
            return section.UiRect;
        })];
        return view;
    }

    private void AddOffers()
    {
        UiRect root = UiKit.Box(Place, "Offers").At(UiAnchor.BottomCenter, 0f, 120f, ViewWidth, 160f);
        HorizontalLayout row = UiKit.Row(root, alignment: UiAnchor.MiddleCenter).Fill();
        var advertiser = Place.SceneObject.AddComponent<SpecialOfferAdvertiser>();
        (advertiser._root, advertiser._anchor) = (root.SceneObject, row.Transform);
        PurchaseDescription goods = DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!.Description!;
        ItemDescription[] items = [.. _advertised.Select(id => (ItemDescription)goods.GetTaggedPurchasable(id)!)];
        advertiser._buttonTemplates = [.. items.Select(item => new SpecialOfferButton
        {
            _itemID = item.UniqueID, _template = UiKit.Button(Place, item.Name).Sized(500f, 130f).AsTemplate().SceneObject,
        })];
        advertiser.UpdateOffers([.. items.Select(static item => new GenericShopOffer(new QuorInGameStoreItem(item, item)))]);
        advertiser.Show(visible: true);
    }
}

/*
 * Builds a horizontally scrolling shop with four sections, a row of buttons that jump to them, and
 * a row of special offers below. Show creates the masked window and the scrolling row, lets
 * AddSection fill the row, and connects each button to the section with the same index. AddOffers
 * then adds the offers separately, and a routine scrolls to the last section. Sections need the
 * current player's profile, which the base class has already set up.
 */
using Zorvik.Assets.Shop;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.old;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>The former shop, before it had pages.</summary>
internal sealed class EarlierShop : GameScreen
{
    /// <summary>
    /// Width of the window and also of each section, so one section fills the window exactly and
    /// the next starts right at its edge.
    /// </summary>
    private const float Width = 1500f;
    private const float Height = 420f;

    /// <summary>
    /// The order matters: an entry's index gives its position in the row, its button and its scroll
    /// target, and the last entry is the closed one.
    /// </summary>
    private static readonly (string Name, Color Color, string Picture)[] _sections =
    [
        ("Parts", UiStyle.Sky, "PARTTRUCK"),
        ("Tickets", UiStyle.Gold, "Tickets3"),
        ("Points", UiStyle.Good, "Points3"),
        ("Presents", UiStyle.Accent, "Present"),
    ];

    public override string Shows =>
        "the former shop: press a name to scroll to its section, or drag the row. The last section is closed, and offers are below";

    protected override void Show()
    {
        UiRect window = UiKit.Box(Place, "Sections").At(UiAnchor.TopCenter, 0f, -160f, Width, Height);
        window.SceneObject.AddComponent<RectMask>();
        // An invisible surface that catches pointers, so a drag can also start in the gaps between
        // the panels.
        UiKit.Shape(window, null, Color.Clear, "Ground").Fill().BlocksPointers = true;
        var view = window.SceneObject.AddComponent<Kivo.Shop.UI.ScrollRectSnap>();
        view.Horizontal = true;
        view.Vertical = false;
        view.Viewport = window;
        view._rectTransform = window;
        view._lerpTime = 0.15f;
        view._lerpDeltaTime = 0f;
        UiRect row = UiKit.Box(window, "Row");
        row.Pivot = new Vector2(0f, 0.5f);
        // The row takes its height from the window and has no width of its own. The sections
        // extend from its left edge to the right.
        row.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        view.Content = row;
        view._contentTransforms = [.. _sections.Select((section, i) => AddSection(row, i, section.Name, section.Color, section.Picture))];
        HorizontalLayout names = UiKit.Row(Place, 16f, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -60f, Width, 70f);
        // The index is passed as an argument for each button, not captured from the loop, so each
        // button keeps its own number.
        for (int i = 0; i < _sections.Length; i++)
            UiKit.Button(names, _sections[i].Name).Sized(340f, 70f).OnClick(view.ScrollToSection, i);
        AddOffers();
        RoutineManager.Start(Press());

        System.Collections.IEnumerator Press()
        {
            // Waits two frames so that the new components can start and be laid out before the
            // scroll. Index 3 is the closed section.
            yield return null;
            yield return null;
            view.ScrollToSection(3);
        }
    }

    /// <summary>Adds a section. The last one isn't available to this player.</summary>
    private static UiRect AddSection(UiRect row, int place, string name, Color color, string picture)
    {
        UiRect section = UiKit.Box(row, name);
        section.Pivot = new Vector2(0f, 0.5f);
        // Full height of the row, offset by whole widths: section 2 starts at 2 * 1500 = 3000.
        section.Set(Vector2.Zero, new Vector2(0f, 1f), new Vector2(place * Width, 0f), new Vector2(Width, 0f));
        Image ground = UiKit.Panel(section, UiStyle.Panel, name: "Panel").Fill(20f, 0f, 20f);
        UiKit.Shape(ground, UiShapes.Fade, color.WithAlpha(0.3f), "Light").Fill();
        UiKit.Text(ground, UiStyle.WindowTitle, name).At(UiAnchor.TopLeft, 50f, -30f, 700f, 80f);
        ShopTiles.Still(ground, ShopPictures.PathOf(picture)).At(UiAnchor.MiddleRight, -120f, 0f, 420f, 290f);
        var panel = ground.SceneObject.AddComponent<IShopPanelLayout>();
        panel._button = UiKit.Button(ground, "Buy", isMain: true).At(UiAnchor.BottomLeft, 50f, 50f, 320f, 80f);
        // Added after the button and the picture, so it covers them. It starts visible in each
        // section, and hiding it is left to Enable.
        Image shade = UiKit.Panel(ground, UiStyle.Ink.WithAlpha(0.7f), name: "Closed").Fill();
        UiKit.Shape(shade, UiShapes.Lock, UiStyle.Muted, "Lock").At(UiAnchor.MiddleCenter, 0f, 0f, 90f, 90f);
        panel._disablingPanel = shade.SceneObject;
        // Called after the button and the shade are assigned, and before the panel is enabled or
        // disabled.
        panel.Init(KivoPlayerProfile.Current!);
        if (place == _sections.Length - 1)
            panel.Disable();
        else
            panel.Enable();
        return section;
    }

    /// <summary>
    /// Offers find their template by item ID, not by position: the templates are listed league
    /// first, the items VIP first.
    /// </summary>
    private void AddOffers()
    {
        var offers = Place.SceneObject.AddComponent<SpecialOfferAdvertiser>();
        HorizontalLayout row = UiKit.Row(Place, 20f, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 120f, Width, 220f);
        offers._root = row.SceneObject;
        offers._anchor = row.Transform;
        offers._buttonTemplates = [Template("kivo.offer.league.5", "PARTCRATE"), Template("kivo.offer.vip.week", "VIP")];
        Store.IQuorStoreItem[] items =
        [
            .. new[] { "kivo.offer.vip.week", "kivo.offer.tickets.small", "kivo.offer.league.5" }.Select(
                static id => new Store.QuorOfferStoreItem(ShopHelpers.PurchaseDesc!.GetStore(id)!)
            ),
        ];
        // The second offer has no template, so no button appears for it.
        offers.UpdateOffers([.. items.Select(static item => new GenericShopOffer(item))]);
        offers.Show(visible: true);

        SpecialOfferButton Template(string offer, string picture)
        {
            // At sets the button's own rectangle, and Sized gives the same size to the layout row
            // that will hold the copies.
            ButtonClassic button = UiKit.Button(Place, "").At(UiAnchor.BottomLeft, 0f, 0f, 320f, 220f).Sized(320f, 220f);
            ShopTiles.Still(button, ShopPictures.PathOf(picture)).At(UiAnchor.MiddleCenter, 0f, 0f, 260f, 180f);
            return new SpecialOfferButton { _template = button.AsTemplate().SceneObject, _itemID = offer };
        }
    }
}

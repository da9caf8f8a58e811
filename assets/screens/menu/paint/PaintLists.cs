using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Customization.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The lists of liveries, stickers and paints.</summary>
internal sealed class PaintLists : IScreenTexts
{
    // Heights of the lists, including the scroll bar below the items.
    public const float TextureHeight = 150f + BarRoom;
    public const float ColorHeight = 92f + BarRoom;

    private const float TextureWidth = 260f;
    private const float ColorWidth = 92f;
    private const float BarRoom = 28f;
    private const float Note = 40f;

    /// <summary>Room for the slanted frames of the first and the last item.</summary>
    private const int Inset = 30;

    private static readonly Color _bright = Color.FromHex(0x5A6893);

    public static GameText[] Texts =>
        [
            new(
                "PAINT_LEAGUE",
                "League %%leagueTier%%",
                "Ligue %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Lega %%leagueTier%%"
            ),
            new("PAINT_NONE", "None", "Aucun", "Keiner", "Ninguno", "Nessuno"),
            new("PAINT_USUAL", "Standard", "D’origine", "Standard", "De serie", "Di serie"),
            new("PAINT_VIP", "VIP"),
        ];

    /// <summary>Adds a list of liveries or stickers with their images.</summary>
    public static CustoTextureScrollList AddTextures(Component parent)
    {
        var list = Add<CustoTextureScrollList, CustoTextureScrollListItem>(
            parent,
            "Pictures",
            TextureWidth,
            TextureHeight - BarRoom,
            out CustoTextureScrollListItem item,
            out UiRect stuck
        );
        list._stuckItemsContainer = stuck;
        item._plainImage = UiKit.Panel(item, Color.Black, UiStyle.Slant, name: "Nothing").Fill(7f, 7f, 7f, 7f);
        UiRect frame = UiKit.Box(item, "Picture").Fill(18f, 44f, 18f, 10f);
        frame.SceneObject.AddComponent<RectMask>();
        item._textureImage = UiKit.Box(frame, "Icon").SceneObject.AddComponent<RawImage>();
        item._imageRatioFitter = item._textureImage.SceneObject.AddComponent<AspectRatioFitter>();
        item._loaderImage = UiKit.Spinner(item).At(UiAnchor.MiddleCenter, 0f, 0f, 56f, 56f).SceneObject;
        item._text = UiKit.Text(item, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter).Fill(18f, 10f, 18f, 10f).WithText("PAINT_NONE");
        item._vipButton = AddVIP(item);
        UiRect league = AddNote(item, "League");
        item._leagueLockImage = UiKit.Shape(league, UiShapes.Lock, UiStyle.Gold, "Lock").At(UiAnchor.MiddleLeft, 20f, 0f, 26f, 26f);
        item._leagueLockText = UiKit
            .Text(league, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter)
            .Fill(46f, 0f, 12f)
            .WithText("PAINT_LEAGUE")
            .Localized();
        item._leagueUnlockPart = league.SceneObject;
        UiRect price = AddNote(item, "Price");
        item._itemPack = price.SceneObject.AddComponent<CustoItemPack>();
        item._itemPack._price = UiKit.Text(price, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter).Fill(12f, 0f, 12f);
        item._purchasePart = price.SceneObject;
        Frame(item);
        item.GetComponent<CustoItemButton>()!.OnClick(item.OnItemClicked);
        return list;
    }

    /// <summary>Adds a list of paints with their colours.</summary>
    public static CustoColorScrollList AddColors(Component parent)
    {
        var list = Add<CustoColorScrollList, CustoColorScrollListItem>(
            parent,
            "Paints",
            ColorWidth,
            ColorHeight - BarRoom,
            out CustoColorScrollListItem item,
            out UiRect stuck
        );
        list._stuckItemsContainer = stuck;
        Brighten(item);
        item._colorImage = UiKit.Panel(item, Color.White, UiStyle.Slant, name: "Colour").Fill(7f, 7f, 7f, 7f);
        // Metallic paints have two bright stripes.
        UiRect shine = UiKit.Box(item, "Shine").Fill(7f, 7f, 7f, 7f);
        shine.SceneObject.AddComponent<RectMask>();
        item._shineEffect1 = AddGlint(shine, -10f, 16f);
        item._shineEffect2 = AddGlint(shine, 12f, 6f);
        item._shineEffectContainer = shine.SceneObject;
        item._text = UiKit.Text(item, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter).Fill(8f, 0f, 8f).WithText("PAINT_USUAL");
        item._vipButton = AddVIP(item);
        Frame(item);
        item.GetComponent<CustoItemButton>()!.OnClick(item.OnItemClicked);
        return list;
    }

    /// <summary>Brightens the item's background, so that dark images are visible on it.</summary>
    public static void Brighten(ISelectableScrollListItem item) => item.GetComponent<Image>()!.Color = _bright;

    /// <summary>Adds a container for fixed items, and a scrolling list beside it.</summary>
    private static TList Add<TList, TItem>(Component parent, string name, float width, float height, out TItem item, out UiRect stuck)
        where TList : SelectionScrollList<TItem>, new()
        where TItem : ISelectableScrollListItem, new()
    {
        HorizontalLayout whole = UiKit.Row(parent);
        whole.SceneObject.Name = name;
        var list = whole.SceneObject.AddComponent<TList>();
        HorizontalLayout before = UiKit.Row(whole, UiStyle.SmallGap, UiAnchor.TopLeft).Sized(height: height + BarRoom);
        stuck = before.UiRect;
        stuck.SceneObject.SetActive(false);
        list._scrollRect = UiKit.RowList(whole, out HorizontalLayout row).Sized(height: height + BarRoom, flexible: 1f);
        row.Padding = before.Padding = new Padding(Inset, Inset, 0, 0);
        list._viewport = list._scrollRect.Viewport;
        list._displayedItemsParent = row.UiRect;
        list._hiddenItemsParent = UiKit.Box(whole, "Hidden").OutsideLayout();
        UiRect template = UiKit.Box(list._hiddenItemsParent, "Item").Sized(width, height);
        list._itemTemplate = template.SceneObject;
        template.SceneObject.SetActive(false);
        item = UiKit.Cell<CustoItemButton>(template).SceneObject.AddComponent<TItem>();
        return list;
    }

    /// <summary>Adds the border that is shown while the item is selected.</summary>
    private static void Frame(ISelectableScrollListItem item)
    {
        Image border = UiKit.Shape(item, UiShapes.Outline, Color.White.WithAlpha(0f), "Border").Fill();
        border.Kind = ImageKind.Sliced;
        border.BorderScale = UiShapes.BorderScale;
        border.Slant = UiStyle.Slant;
        item._borderImage = border;
    }

    private static Image AddGlint(Component parent, float x, float width)
    {
        Image glint = UiKit.Shape(parent, null, Color.White, "Glint").At(UiAnchor.MiddleCenter, x, 0f, width, 120f);
        glint.Slant = 30f;
        return glint;
    }

    private static UiRect AddNote(Component item, string name)
    {
        UiRect note = UiKit.Panel(item, UiStyle.Ink.WithAlpha(0.85f), UiStyle.Slant, name: name).UiRect;
        note.Pivot = new Vector2(0.5f, 0f);
        note.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, 8f), new Vector2(-28f, Note));
        return note;
    }

    private static SceneObject AddVIP(Component item)
    {
        Image badge = UiKit.Panel(item, UiStyle.Gold, UiStyle.Slant, name: "VIP").At(UiAnchor.TopRight, -4f, -4f, 54f, 28f);
        UiKit.Text(badge, UiStyle.Small, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill().WithText("PAINT_VIP");
        return badge.SceneObject;
    }
}

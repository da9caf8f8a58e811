using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Tutorial;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.UI;

namespace Zorvik.Assets.Research;

/// <summary>The player's blueprints side by side, on the duel page and on the research page.</summary>
internal static class ResearchStrip
{
    public const float Width = 660f;
    public const float Height = 158f;

    private const int SlotCount = 4;

    public static void Add(MenuParts menu)
    {
        UiRect holder = UiKit.Box(menu.Menu, "Blueprints").Fill();
        var manager = holder.SceneObject.AddComponent<ResearchManagerUI>();
        UiRect strip = UiKit.Box(holder, "Strip").At(UiAnchor.TopRight, -UiStyle.Margin, -MenuHeader.Height - 24f, Width, Height);
        menu.Menu._researchSlots = strip.SceneObject.AddComponent<MainMenuResearchSlots>();
        manager._slotRow = strip;
        HorizontalLayout row = UiKit.Row(strip, 14f).Fill();
        row.ExpandsWidth = true;
        row.ExpandsHeight = true;
        manager._researchFinishedMenu = PartWindows.AddFound(menu.Popups);
        RnDResearchPopup start = PartWindows.AddStart(menu.Popups);
        FastTrackResearchUI hurry = PartWindows.AddFastTrack(menu.Popups);
        manager._slotUIs = [.. Enumerable.Range(0, SlotCount).Select(i => AddSlot(row, isPremium: i == SlotCount - 1, start, hurry))];
        TutorialAnchors.Mark(menu.Menu, manager._slotUIs[0], TutorialHighlightAnchorType.firstResearchSlot);
    }

    /// <summary>Adds an icon of a blueprint, in the colour of its rarity.</summary>
    public static Image Blueprint(Component parent, Color color)
    {
        Image box = UiKit.Panel(parent, color, name: "Blueprint");
        UiRect lid = UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(0.5f), "Lid").UiRect;
        lid.Set(new Vector2(0f, 0.66f), new Vector2(1f, 0.73f), Vector2.Zero, Vector2.Zero);
        UiRect clasp = UiKit.Panel(box, UiStyle.Ink.WithAlpha(0.7f), name: "Lock").UiRect;
        clasp.Set(new Vector2(0.38f, 0.5f), new Vector2(0.62f, 0.82f), Vector2.Zero, Vector2.Zero);
        return box;
    }

    private static ResearchSlotUI AddSlot(HorizontalLayout row, bool isPremium, RnDResearchPopup start, FastTrackResearchUI hurry)
    {
        Image face = UiKit.Panel(row, UiStyle.Panel, UiStyle.Slant, name: "Place").Sized(100f, 100f);
        var place = face.SceneObject.AddComponent<ResearchSlotUI>();
        place._palette = ResearchLook.Palette;
        place._isPremiumSlot = isPremium;
        place._researchPopup = start;
        place._fastTrackPopup = hurry;
        place._button = UiKit.Control<ButtonClassic>(face).OnClick(place.OnButtonClicked);
        place._button.Navigation = new Navigation { Mode = NavigationMode.Automatic };
        place._button.Colors = place._button.Colors with { Disabled = Color.White.WithAlpha(0.75f) };
        UiRect inside = UiKit.Box(face, "Inside").Fill(18f, 10f, 18f, 12f);
        if (isPremium)
        {
            place._premiumCanvasGroups = [inside.SceneObject.AddComponent<CanvasGroup>()];
            place._premiumCanvasGroupAlphaDisabled = 0f;
            Image mark = UiKit.Panel(face, UiStyle.Gold, UiStyle.Slant, name: "For whom").At(UiAnchor.TopRight, -6f, 8f, 66f, 30f);
            UiKit.Text(mark, UiStyle.Small, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill().WithText("PAINT_VIP");
        }

        Label empty = UiKit
            .Fit(UiKit.Paragraph(inside, new TypeStyle(UiStyle.Strong, 23f), UiStyle.Muted, UiAnchor.MiddleCenter))
            .Fill()
            .WithText("R&D_SLOT_EMPTY");
        UiRect full = UiKit.Box(inside, "Full").Fill();
        place._stateEmpty = [empty.SceneObject];
        place._stateNonEmpty = [full.SceneObject];
        place._boxImage = Blueprint(full, Color.White).At(UiAnchor.TopCenter, 0f, 6f, 70f, 56f);

        UiRect waiting = State(full, UiStyle.Accent);
        UiRect running = UiKit.Box(full, "Running").Fill();
        UiRect finished = UiKit.Box(full, "Finished").Fill();
        Line(waiting, UiStyle.Text).WithText("R&D_SLOT_START");
        // Only the blueprint glows, not the text.
        UiKit.Panel(finished, UiStyle.Good.WithAlpha(0.45f), UiStyle.Slant, name: "Shine").Fill(-12f, -6f, -12f, 50f).FadesInAndOut(0.2f);
        Line(State(finished, UiStyle.Good), UiStyle.Ink).WithText("R&D_SLOT_DONE");
        place._remainingTimeText = UiKit
            .Text(running, new TypeStyle(UiStyle.Digits, 28f), "", UiStyle.Text, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 26f, 180f, 34f);
        place._fastTrackPriceText = UiKit
            .Text(running, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 0f, 180f, 28f);
        place._stateWaiting = [waiting.SceneObject];
        place._stateResearching = [running.SceneObject];
        place._stateFinished = [finished.SceneObject];
        Label second = UiKit
            .Fit(UiKit.Text(full, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -48f, 170f, 24f)
            .WithText("R&D_SLOT_SECOND");
        place._vipResearchAvailable = [second.SceneObject];
        return place;
    }

    private static UiRect State(Component full, Color color)
    {
        UiRect ground = UiKit.Panel(full, color, UiStyle.Slant, name: "State").UiRect;
        ground.Pivot = new Vector2(0.5f, 0f);
        ground.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, -2f), new Vector2(24f, 50f));
        return ground;
    }

    private static Label Line(Component place, Color color) =>
        UiKit.Fit(UiKit.Text(place, new TypeStyle(UiStyle.Strong, 27f), "", color, UiAnchor.MiddleCenter)).Fill(8f, 0f, 8f);
}

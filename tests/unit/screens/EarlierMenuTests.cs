/*
 * Builds small scenes in code and checks three menu classes: a carousel of pages, a race entry and
 * a player card. The carousel test gets a finished scene from MakeCarousel, which places its
 * rectangles with Add, and then clicks, drags and steps frames while listeners record what was
 * focused and opened. The other two tests set the label fields by hand and compare the resulting
 * texts directly, without stepping frames.
 */
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Single.UI;

namespace Zorvik.Tests.Screens;

/// <summary>Tests earlier versions of the menu.</summary>
public sealed class EarlierMenuTests : GameTest
{
    /// <summary>
    /// Width of the window and of one page. The row is five widths long, so it can travel 2000 -
    /// 400 = 1600, and one page is 400 / 1600 = 0.25 of the scroll range. Pages 0 to 3 are in the
    /// middle at 0.125, 0.375, 0.625 and 0.875.
    /// </summary>
    private const float Width = 400f;

    /// <summary>The fourth entry is disabled, because no services run in this test.</summary>
    [Fact]
    public void CarouselFocusesTheEntryInTheMiddle()
    {
        MainMenuCarousel carousel = MakeCarousel(out ScrollView view, out MainMenuCarouselButton[] entries);
        int opened = 0;
        var directions = new List<int>();
        for (int i = 0; i < entries.Length; i++)
        {
            // The listener needs its own copy. A for loop has a single variable i, which would
            // already be 4 when a click runs the listener.
            int entry = i;
            entries[i]._openAction.AddListener(() => opened = entry);
        }
        StepFrames(2);
        // Subscribed after the first frames, so the initial focus on entries[1] does not appear in
        // directions.
        carousel.ChangeFocusEvent += (_, direction) => directions.Add(direction);
        Assert.Equal((entries[1], 0.375f), (carousel.FocusedButton, view.HorizontalNormalizedPosition));
        // The first click moves the entry to the middle, the second one opens it.
        entries[2].Button.Clicked.Invoke();
        StepFrames(90);
        Assert.Equal(entries[2], carousel.FocusedButton);
        Assert.Equal(0.625f, view.HorizontalNormalizedPosition);
        Assert.Equal(0, opened);
        entries[2].Button.Clicked.Invoke();
        Assert.Equal(2, opened);

        // Dragging the row focuses the entry in the middle, unless it is disabled. After the release, the focused entry moves to the middle.
        InputDriver.PutFinger(0, new Vector2(5f, 5f));
        StepFrames(2);
        // 0.9 is nearest to the disabled entry 3 at 0.875, so the focus stays on entry 2. Below,
        // 0.1 is nearest to entry 0 at 0.125.
        view.HorizontalNormalizedPosition = 0.9f;
        StepFrames(1);
        Assert.Equal(entries[2], carousel.FocusedButton);
        view.HorizontalNormalizedPosition = 0.1f;
        StepFrames(1);
        Assert.Equal(entries[0], carousel.FocusedButton);
        InputDriver.LiftFinger(0, new Vector2(5f, 5f));
        StepFrames(90);
        Assert.Equal(0.125f, view.HorizontalNormalizedPosition, 0.001f);
        // Unlike a drag, a direct call reaches the disabled entry: its title is shown, but the
        // button does not become focussed.
        carousel.Focus(3);
        Assert.Equal(("Page 3 (Soon)", false), (carousel._menuTitleTxt!.Text, entries[3].Focussed));
        // The click from entry 1 to 2 gives 1, the drag from 2 to 0 gives -1, and Focus(3) gives
        // the last 1.
        Assert.Equal([1, -1, 1], directions);
    }

    [Fact]
    public void RaceSelectorItemShowsItsTypeAndLaps()
    {
        var item = new SceneObject("Race").AddComponent<SinglePlayerRaceSelectorItem>();
        item._raceTitleText = new SceneObject("Title").AddComponent<Label>();
        item.SetRaceTitle(1, new KivoRace(7) { _segmentType = SegmentType.RaceStart, LapCount = 1 });
        Assert.Equal("Challenge 1: RaceStart(1 LAP)", item._raceTitleText.Text);
        item.SetRaceTitle(12, new KivoRace(7) { _segmentType = SegmentType.Overtaking, LapCount = 3 });
        Assert.Equal("Challenge 12: Overtaking(3 LAPs)", item._raceTitleText.Text);
    }

    [Fact]
    public void MatchMakerCardRemovesFormattingTagsFromNames()
    {
        var card = new SceneObject("Card").AddComponent<MatchMakerPlayerPresentation>();
        card._playerNameText = new SceneObject("Name").AddComponent<Label>();
        card._cupValueText = new SceneObject("Cups").AddComponent<Label>();
        card.Initialize((KivoPlayerProfile?)null);
        Assert.Equal(("Player 1.", "8888"), (card._playerNameText.Text, card._cupValueText.Text));
        card.SetPlayerName("<size=900>Ada</size>");
        Assert.DoesNotContain("<size", card._playerNameText.Text);
    }

    private static MainMenuCarousel MakeCarousel(out ScrollView view, out MainMenuCarouselButton[] entries)
    {
        var root = new SceneObject("Carousel", typeof(Canvas));
        // Stays inactive until the fields below are set, so that the components don't start with
        // missing references.
        root.SetActive(false);
        UiRect window = Add("Window", root.Transform, Width);
        view = window.SceneObject.AddComponent<ScrollView>();
        view.Horizontal = true;
        UiRect row = Add("Row", window, Width * 5f);
        view.Content = row;
        entries =
        [
            .. Enumerable
                .Range(0, 4)
                .Select(i =>
                {
                    UiRect place = Add($"Page {i}", row, Width);
                    place.SceneObject.AddComponent<Button>();
                    var entry = place.SceneObject.AddComponent<MainMenuCarouselButton>();
                    entry._image = Add("Image", place, 10f).SceneObject.AddComponent<Image>();
                    entry._shade = Add("Shade", place, 10f).SceneObject.AddComponent<Image>();
                    entry._info = place.Name;
                    // Makes entry 3 the disabled one. Its title is then the _info text with
                    // "(Soon)" after it.
                    entry._requiresGameSparks = i == 3;
                    return entry;
                }),
        ];
        var carousel = root.AddComponent<MainMenuCarousel>();
        carousel._rect = view;
        carousel._grid = row;
        carousel._defaultFocusButton = entries[1];
        carousel._menuTitleTxt = new SceneObject("Title").AddComponent<Label>();
        root.SetActive(true);
        return carousel;
    }

    private static UiRect Add(string name, Transform parent, float width)
    {
        var made = (UiRect)new SceneObject(name, typeof(UiRect)).Transform;
        made.SetParent(parent, keepWorldPlace: false);
        made.SizeDelta = new Vector2(width, 100f);
        return made;
    }
}

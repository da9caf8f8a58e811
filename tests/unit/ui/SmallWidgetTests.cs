using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;
using static Zorvik.UI.DaridIconParameters;
using static Zorvik.UI.DaridIconParameters.ChampInfos;

namespace Zorvik.Tests.Ui;

/// <summary>Small parts of maps and menus.</summary>
public sealed class SmallWidgetTests : EngineTest
{
    [Fact]
    public void IconPoolReusesFreedIcons()
    {
        int made = 0;
        var pool = new DaridIconPool<Image, string>();
        pool.ObjectInstanciate += owner => new SceneObject($"{owner} {++made}").AddComponent<Image>();
        Image[] icons = [.. Enumerable.Range(0, 3).Select(_ => pool.GetFreeObject("icon"))];
        pool.FreeObject(icons[1]);
        pool.FreeObject(icons[1]);
        pool.FreeObject(new SceneObject("other").AddComponent<Image>());
        Assert.Same(icons[1], pool.GetFreeObject("icon"));
        Assert.Equal("icon 4", pool.GetFreeObject("icon").Name);
    }

    [Fact]
    public void EventIconDependsOnTheAllowedCars()
    {
        var icons = new IconInfosChamp();
        ChampInfos whole = new() { _type = ChampionshipIconType.Class, _vehicleClass = Class.B };
        ChampInfos one = new() { _type = ChampionshipIconType.Vehicle, _vehicleId = 7 };
        ChampInfos usual = new();
        icons.ChampInfosList.AddRange([whole, one, usual]);
        RaceInfos wholeRace = new() { _type = ChampionshipIconType.Class, _vehicleClass = Class.B };
        RaceInfos usualRace = new();
        icons._raceInfosList.AddRange([wholeRace, usualRace]);
        Event open = new();
        Event ofAClass = new();
        Event ofAPart = new();
        Event ofACar = new();
        ofAClass.VehicleClasses.AddByte(Class.B);
        ofAPart.VehicleSubClasses.AddByte(SubClass.B2);
        ofACar.VehicleDescriptions.Add(7);
        Assert.Equal([usual, whole, null, one], new[] { open, ofAClass, ofAPart, ofACar }.Select(icons.GetChampInfos));
        Assert.Equal([usualRace, wholeRace, wholeRace], new[] { open, ofAClass, ofAPart }.Select(icons.GetRaceInfos));
    }

    [Fact]
    public void PageIndicatorMarksTheCurrentPage()
    {
        var dots = new SceneObject("Dots").AddComponent<HorizontalLayout>().SceneObject;
        dots.SetActive(false);
        var pages = dots.AddComponent<PageIndicator>();
        pages._indicatorTemplate = new SceneObject("Dot").AddComponent<Image>();
        pages.CurrentSprite = Picture();
        pages.OtherSprite = Picture();
        dots.SetActive(true);
        pages.SetPage(2, 5);
        Assert.Equal("..x..", Shown());
        pages.PageCount = 0;
        Assert.Equal("x", Shown());

        static Sprite Picture() => new(Texture.White, new global::Engine.Rect(0f, 0f, 1f, 1f), Vector2.Zero, 100f, default);
        string Shown() =>
            string.Concat(pages.GetComponentsInChildren<Image>().Select(dot => dot.Sprite == pages.CurrentSprite ? 'x' : '.'));
    }

    [Fact]
    public void HighlightMaskLeavesAHoleOfTheRequestedPlaceAndSize()
    {
        var mask = new SceneObject("Mask").AddComponent<HighlightHoleMask>();
        mask._verticalLayout = mask.SceneObject.AddComponent<VerticalLayout>();
        mask._north = Make();
        mask._west = Make();
        mask._center = Make();
        mask._centerImage = Make();
        mask.Highlight(300f, 120f, 51f, 40f);
        Assert.Equal(new Padding(-25, -25, -20, -20), mask._verticalLayout.Padding);
        Assert.Equal(300f, mask._west.MinSize.X);
        Assert.Equal(120f, mask._north.MinSize.Y);
        Assert.Equal(51f, mask._centerImage.PreferredSize.X);
        Assert.Equal(40f, mask._center.PreferredSize.Y);

        static LayoutElement Make() => new SceneObject("Band").AddComponent<LayoutElement>();
    }

    [Fact]
    public void LegalTextsAreShownPageByPage()
    {
        var help = new SceneObject("Help").AddComponent<HelpPanel>();
        help._database = DataAsset.Create<LegalTextsDatabase>();
        help._database.TosTextsEnglish.AddRange(["one", "two"]);
        help._legalTextsPanel = new SceneObject("Pages").AddComponent<UiRect>();
        help._previousButton = Make<Button>();
        help._nextButton = Make<Button>();
        help._legalText = Make<Label>();
        help._pageCount = Make<Label>();
        help.ReadTerms();
        Assert.Equal(("one", "1 / 2", false, true), State());
        help.OnNextButtonPressed();
        help.OnNextButtonPressed();
        help.ReadPrivacyPolicy();
        Assert.Equal(("two", "2 / 2", true, false), State());
        help.TerminatePanel();
        Assert.False(help.LegalPanelEnabled || help._legalTextsPanel.SceneObject.ActiveSelf);
        help.ReadTerms();
        Assert.Equal("one", help._legalText.Text);

        T Make<T>()
            where T : Component, new() => new SceneObject("Part").AddComponent<T>();
        (string, string, bool, bool) State() =>
            (
                help._legalText.Text,
                help._pageCount.Text,
                help._previousButton.SceneObject.ActiveSelf,
                help._nextButton.SceneObject.ActiveSelf
            );
    }
}

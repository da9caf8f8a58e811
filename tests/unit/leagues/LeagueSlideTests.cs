using Zorvik.Assets.Screens;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Leagues;

/// <summary>How the slides with a league's rewards move.</summary>
public sealed class LeagueSlideTests : UiTest
{
    private readonly LeagueInfosSlide _slide;
    private readonly List<int> _received = [];

    public LeagueSlideTests()
    {
        StaticConstructorAttribute.Initialize();
        TestTexts.Load([.. LeagueSlides.Texts.Select(static text => (text.Id, text.English))]);
        _slide = LeagueSlides.Add(Canvas);
        LeagueInfosSlide.CurrentSelected = _slide;
    }

    /// <summary>Seven thumbnails, of which a page shows up to three.</summary>
    [Fact]
    public void ThumbnailPagesAdvanceInTurn()
    {
        LeagueInfosPanelGeneric panel = _slide._partsPanel!;
        panel._defilingDisplay = false;
        panel._maxSlots = 3;
        _slide._partTemplate!._displayTime = 0.4f;
        _slide._partTemplate._maxDisplayTime = 0.4f;
        panel.ThumbChangedTrigger += _received.Add;
        for (int i = 0; i < 7; i++)
            panel.AddSlot(_slide._partTemplate);
        List<string> seen = [];
        LeagueInfosThumbnail[] all =
        [
            .. panel
                ._parentContainer.GetComponentsInChildren<LeagueInfosThumbnail>(includeInactive: true)
                .Where(frame => frame != _slide._partTemplate),
        ];
        for (int step = 0; step < 400; step++)
        {
            string page = string.Concat(all.Select(static frame => frame.SceneObject.ActiveSelf ? "x" : "-"));
            if (seen.Count == 0 || seen[^1] != page)
                seen.Add(page);
            GameLoop.Step(0.02);
        }
        Assert.Equal(["xxx----", "---xxx-", "------x", "xxx----"], seen.Take(4));
        Assert.Equal([3, 6, 0], _received.Take(3));
        Assert.InRange(all[0]._canvasGroup!.Alpha, 0f, 1f);
    }

    /// <summary>Each thumbnail shows up to two pictures in turn. If the slide isn't selected, the thumbnail returns to its first picture.</summary>
    [Fact]
    public void ThumbnailPicturesAlternateWhileTheSlideIsSelected()
    {
        LeagueInfosPanelGeneric panel = _slide._partsPanel!;
        _slide._partTemplate!._maxPictureNb = 2;
        panel.ThumbChangedTrigger += _received.Add;
        _slide.SetPartsPanel(["a", "b", "c", "d", "e"], "5");
        LeagueInfosThumbnail[] all =
        [
            .. panel
                ._parentContainer.GetComponentsInChildren<LeagueInfosThumbnail>(includeInactive: true)
                .Where(frame => frame != _slide._partTemplate),
        ];
        Assert.Equal([2, 2, 1], all.Select(static frame => frame.GetComponentsInChildren<Image>().Length));
        for (int step = 0; step < 300 && _received.Count < 6; step++)
            GameLoop.Step(0.05);
        Assert.Equal([1, 1, 0, 0, 1, 1], _received);
        LeagueInfosSlide.CurrentSelected = null;
        StepFrames(2);
        Assert.Equal([1, 1, 0, 0, 1, 1, 0, 0], _received);
        Assert.Equal(0f, all[0]._picture.UiRect.AnchoredPosition.X);
    }

    [Fact]
    public void VisibleTrackIsHighlightedInTheList()
    {
        _slide.AddTrackSlot(null);
        _slide.SetTrackInfos("Aldea\nBrenn\nCorso", "3", null);
        _slide._tracksPanel!.OnThumbChanged(1);
        Assert.Equal("<alpha=#88>Aldea\n<alpha=#FF>Brenn\n<alpha=#88>Corso", _slide._tracksPanel._plainTexts[0]!.Text);
        EngineObject.DestroyNow(LeagueSlides.Add(Canvas).SceneObject);
        Assert.Null(LeagueInfosSlide.CurrentSelected);
    }
}

using Zorvik.Kivo.Race.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Tests.Race;

/// <summary>The texts, colours and bars on the race's displays.</summary>
public sealed class DisplayReadingsTests : EngineTest
{
    [Theory]
    [InlineData(4.267f, "  +4.26 ")]
    [InlineData(12.3f, " +12.30 ")]
    [InlineData(98.999f, " +98.99 ")]
    [InlineData(99f, "  +99")]
    [InlineData(-120f, "  -99")]
    [InlineData(1000f, "   -   ")]
    [InlineData(float.NaN, "   -   ")]
    [InlineData(-2f, "  -2.00 ")]
    [InlineData(0f, "  -0.00 ")]
    public void GapToADriverIsCutToHundredthsAndAligned(float gap, string text)
    {
        var row = Make<UIPositionPanelItem>();
        row._chronoText = Make<Label>();
        row._rankText = Make<Label>();
        row._textDarkColor = Color.Green;
        row.UpdateItem(7, Color.White, "ABC", gap, ongoingPenalty: false);
        Assert.Equal(text, row._chronoText.Text);
        Assert.Equal(" 7", row._rankText.Text);
        Assert.Equal(gap <= 0f, row._chronoText.Color == Color.Green);
    }

    [Theory]
    [InlineData(8.734f, "  8.73")]
    [InlineData(31.2f, " 31.20")]
    [InlineData(120f, "99")]
    [InlineData(0f, "-")]
    [InlineData(1500f, "-")]
    public void SectorTimeShowsAtMost99Seconds(float seconds, string text)
    {
        UIKivoSectorPanelItem sector = MakeSector();
        sector.SetPlayerTime(seconds, useRivalToDisplayBestSectors: true);
        Assert.Equal(text, sector._playerChronoText.Text);
    }

    /// <summary>Faster is good, slower is bad. An equal time is neutral against a rival, and good against the player's own best.</summary>
    [Theory]
    [InlineData(30f, 31f, false, "good")]
    [InlineData(31f, 30f, false, "bad")]
    [InlineData(30f, 30f, false, "plain")]
    [InlineData(30f, 30f, true, "good")]
    [InlineData(31f, 30f, true, "bad")]
    public void SectorColourShowsWhetherThePlayerWasFaster(float own, float other, bool isOwnBest, string look)
    {
        UIKivoSectorPanelItem sector = MakeSector();
        sector.StartPlayerChrono(0f);
        sector.StartRivalChrono(0f);
        sector.SetRivalTime(other, isOwnBest);
        sector.SetPlayerTime(own, isOwnBest);
        Color expected = look switch
        {
            "good" => Color.Green,
            "bad" => Color.Red,
            _ => Color.White,
        };
        Assert.Equal(expected, sector._playerBackground.Color);
    }

    /// <summary>Idle at 1000 rpm, red line at 9000, maximum at 10000.</summary>
    [Theory]
    [InlineData(UIKivoSpeedometer.LEDMode.FullRange, 1000f, "...............")]
    [InlineData(UIKivoSpeedometer.LEDMode.FullRange, 5000f, "GGGGGRRR.......")]
    [InlineData(UIKivoSpeedometer.LEDMode.FullRange, 9000f, "GGGGGRRRRRBBBBB")]
    [InlineData(UIKivoSpeedometer.LEDMode.SolidBlue, 7900f, "...............")]
    [InlineData(UIKivoSpeedometer.LEDMode.SolidBlue, 8500f, ".....RRR.......")]
    [InlineData(UIKivoSpeedometer.LEDMode.SolidBlue, 9100f, ".....RRRRRBBBBB")]
    [InlineData(UIKivoSpeedometer.LEDMode.EndRedLine, 8550f, ".....RRRRRB....")]
    public void SpeedometerLightsFollowTheRevsInEachMode(UIKivoSpeedometer.LEDMode mode, float revs, string lights)
    {
        var meter = Make<UIKivoSpeedometer>();
        meter.SetRange(10000f, 9000f);
        meter.SetLEDMode(mode);
        var shown = Enumerable.Range(0, UIKivoSpeedometer.NBLEDS).Select(i => meter.FindLight(i, revs, 1000f));
        Assert.Equal(lights, string.Concat(shown.Select(GetLetter)));

        char GetLetter(Color color)
        {
            if (color == meter._greenColor)
                return 'G';
            if (color == meter._redColor)
                return 'R';
            return color == meter._blueColor ? 'B' : '.';
        }
    }

    [Theory]
    [InlineData(9, 20, 20, 8)]
    [InlineData(20, 20, 20, 18)]
    [InlineData(6, 20, 20, 5)]
    [InlineData(7, 7, 7, 5)]
    // Two drivers have finished already.
    [InlineData(18, 18, 20, 16)]
    public void PositionPanelShowsTheDriversAroundThePlayer(int rank, int racing, int all, int firstShown) =>
        Assert.Equal(firstShown, UIGrandPrixPositionPanel.FindFirstOfBattle(rank, racing, all) + 1);

    /// <summary>The bar waits for a second, then moves to its new value in two seconds.</summary>
    [Theory]
    [InlineData(0.4f, 1f, 4)]
    [InlineData(0.4f, 0.8f, 3)]
    [InlineData(0.8f, 0.4f, 3)]
    public void ProgressionBarAnimatesToItsNewValueAndLevel(float from, float to, int level)
    {
        var bar = Make<UIProgressionBarDisplay>();
        bar._barFill = Make<Image>();
        bar._barDiff = Make<Image>();
        bar._currentLevelReservedString = "%%level%%";
        bar.AnimateProgressionBar(from, to, 3);
        StepFrames(58);
        Assert.Equal(MathF.Min(from, to), bar._barFill.FillAmount);
        Assert.Equal(MathF.Max(from, to), bar._barDiff.FillAmount);
        Assert.Equal(to > from ? Color.Green : Color.Red, bar._barDiff.Color);
        StepFrames(10);
        Assert.Equal(level, bar.CurrentLevel);
        StepFrames(120);
        Assert.Equal(to, bar.CurrentProgression);
        Assert.Equal(to, (to > from ? bar._barFill : bar._barDiff).FillAmount, 0.001f);
    }

    [Theory]
    [InlineData(999.96f, "999.9 m")]
    [InlineData(7.04f, "7.0 m")]
    [InlineData(1000f, "-")]
    public void FollowerDistanceIsShownInMetres(float metres, string text)
    {
        var label = Make<FollowerAR>();
        label._distance = Make<Label>();
        label.UpdateDistanceText(metres);
        Assert.Equal(text, label._distance.Text.TrimEnd());
    }

    [Theory]
    [InlineData(500f, 0f)]
    [InlineData(412.31f, 0.5f)]
    [InlineData(300f, 1f)]
    public void NextCheckpointSignFadesInByDistance(float metres, float alpha) =>
        Assert.Equal(alpha, ARCheckpoint.ComputeRatio(metres * metres, 500f * 500f, 300f * 300f), 0.001f);

    private static UIKivoSectorPanelItem MakeSector()
    {
        var sector = Make<UIKivoSectorPanelItem>();
        sector._playerBackground = Make<Image>();
        sector._playerChronoText = Make<Label>();
        sector._rivalChronoText = Make<Label>();
        sector._backgroundDefaultColor = Color.White;
        sector._goodColor = Color.Green;
        sector._badColor = Color.Red;
        sector.Init();
        return sector;
    }

    private static T Make<T>()
        where T : Component, new() => new SceneObject(typeof(T).Name, typeof(UiRect)).AddComponent<T>();
}

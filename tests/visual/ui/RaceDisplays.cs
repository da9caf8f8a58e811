/*
 * Builds the race display for one race mode and fills it with fixed values. The base class clones
 * the display and attaches a Filler, which counts frames and calls back into the subclass: Fill
 * once, then ShowPictures on each later frame. In Fill, the subclasses combine the shared helpers
 * for positions, sectors and dashboard with calls to single widgets. Display is set before the
 * Filler is attached, so both callbacks can rely on it.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Visual;

/// <summary>The race display without a race. Shows everything that can be visible at the same time.</summary>
public abstract class RaceDisplayScene : GameScreen
{
    /// <summary>
    /// ShowField reads this by row, so a panel with more than six rows would run past the end. The
    /// fifth entry is the player, and ShowSectors repeats its tag and colour.
    /// </summary>
    private static readonly (string Tag, uint Color)[] _drivers =
    [
        ("TSA", 0x18A999),
        ("OST", 0x18A999),
        ("ASH", 0x1F3FBF),
        ("WWM", 0xF2A03D),
        ("NGL", 0xF2432F),
        ("MMW", 0xD94FA3),
    ];

    protected abstract RaceModeType Type { get; }
    /// <summary>
    /// Null until Show has run, so it can't be used in a constructor.
    /// </summary>
    protected UIKivoHUD Display { get; private set; } = null!;

    protected sealed override void Show()
    {
        // The template is made below an inactive object, which keeps it asleep. The clone is made
        // without that parent.
        var asleep = new SceneObject("Template");
        asleep.SetActive(false);
        SceneObject display = EngineObject.Clone(RaceDisplay.Make(asleep, Type));
        // The minimap goes at once, before the display runs a frame, and it is found even if it is
        // inactive.
        EngineObject.DestroyNow(display.GetComponentInChildren<MiniMapRenderer>(includeInactive: true)!.SceneObject);
        Display = display.GetComponentInChildren<UIKivoHUD>()!;
        // Both callbacks have to be set before the fifth frame, because the Filler calls them
        // without a null check.
        display.AddComponent<Filler>()._fill = Fill;
        display.GetComponent<Filler>()!._showPictures = ShowPictures;
    }

    /// <summary>
    /// Called once, on the Filler's fifth frame. The widgets have no race behind them, so what
    /// should be visible has to be set here.
    /// </summary>
    protected abstract void Fill();

    /// <summary>Shows images. Called every frame, because images load in the background.</summary>
    protected virtual void ShowPictures() { }

    /// <param name="first">The position shown in the first of the last three rows.</param>
    protected void ShowField(UIGrandPrixPositionPanel field, int first)
    {
        // The number of rows comes from the panel and not from the list of drivers.
        for (int i = 0; i < field._positionPanelItems.Count; i++)
        {
            UIPositionPanelItem row = field._positionPanelItems[i];
            row.SetIsPlayer(i == 4);
            // The leader shows a total time as text, the others a gap as a number. Rows 1 and 2
            // get places 2 and 3, and the rows after them count on from first: with first = 8 they
            // show 8, 9 and 10, so the player in row 4 is ninth. The gap grows with the square of
            // the row, from 1.73 in row 1 to 27.68 in row 4.
            if (i == 0)
                row.UpdateItem(1, Color.FromHex(_drivers[i].Color), _drivers[i].Tag, "01:58.42", false);
            else
                row.UpdateItem(i < 3 ? i + 1 : first + i - 3, Color.FromHex(_drivers[i].Color), _drivers[i].Tag, i * i * 1.73f, false);
        }
        field._timeRaceDisplay!.Text = "02:11.08";
        // Moves the grid relative to where it is, so a second call to ShowField would move it
        // again.
        field._battleGridTransform.AnchoredPosition -= new Vector2(0f, field._splitSpacing);
        field.ShowRankBattle(first);
    }

    /// <summary>
    /// Takes one pair of times for each sector, from the first on, and no more pairs than the panel
    /// has sectors. An own time of 0 leaves the player's clock started but without a result, as in
    /// a sector still being driven. Without pairs, only the tags and colours are set.
    /// </summary>
    protected void ShowSectors(params (float Own, float Other)[] times)
    {
        Display.SectorPanel.SetPlayerTagAndColor("NGL", Color.FromHex(0xF2432F));
        if (Type != RaceModeType.GrandPrix)
            Display.SectorPanel.SetRivalTagAndColor("WWM", Color.FromHex(0xF2A03D));
        for (int i = 0; i < times.Length; i++)
        {
            UIKivoSectorPanelItem sector = Display.SectorPanel._sectors[i];
            sector.StartPlayerChrono(0f);
            sector.StartRivalChrono(0f);
            sector.SetRivalTime(times[i].Other, useRivalToDisplayBestSectors: false);
            if (times[i].Own > 0f)
                sector.SetPlayerTime(times[i].Own, useRivalToDisplayBestSectors: false);
        }
    }

    protected void ShowCar(string gear, string speed, int lights)
    {
        UIKivoSpeedometer dash = Display.Speedometer!;
        dash._gearText!.Text = gear;
        dash._speedValueText!.Text = speed;
        dash._speedUnitText!.Text = "km/h";
        dash._rpmValueText!.Text = "11840";
        dash._throttleImage!.FillAmount = 0.85f;
        dash._brakeImage!.FillAmount = 0.2f;
        // The first five lights are green, the next five red and the rest blue, so 12 lights give
        // 5, 5 and 2. Lights beyond the number keep their colour, and the number can't exceed the
        // length of _leds.
        for (int i = 0; i < lights; i++)
        {
            dash._leds[i].Color =
                i < 5 ? dash._greenColor
                : i < 10 ? dash._redColor
                : dash._blueColor;
        }
    }

    /// <summary>
    /// Also finds parts that are inactive. A part that doesn't exist comes back as null despite the
    /// return type, and fails at the caller.
    /// </summary>
    protected T Part<T>()
        where T : Component => Display.GetComponentInChildren<T>(includeInactive: true)!;

    /// <summary>Fills the display after some frames, because its parts hide themselves when they start.</summary>
    private sealed class Filler : Component
    {
        internal Action? _fill;
        internal Action? _showPictures;
        private int _frames;

        protected override void OnFrame()
        {
            // The count passes 5 only once, so Fill can't run twice. Pictures start on the sixth
            // frame, when Fill has already been called.
            if (++_frames == 5)
                _fill!();
            if (_frames > 5)
                _showPictures!();
        }
    }
}

internal sealed class RaceDisplayRunning : RaceDisplayScene
{
    public override string Shows => "the race display in the last lap: ninth of twenty, with a penalty, and with DRS available";
    protected override RaceModeType Type => RaceModeType.Single;

    protected override void Fill()
    {
        // The cast depends on Type: the display made for Single has this panel, while the one for
        // Duel has another. It holds a qualifying and a race panel, and only the race panel is
        // wanted.
        var places = (UISinglePositionPanel)Display.PositionPanel;
        places._qualifyingPositionPanel.SceneObject.SetActive(false);
        ShowField(places._racePositionPanel, first: 8);
        // The last pair has no own time, so the player is still in the third sector while the
        // rival's time stands.
        ShowSectors((28.41f, 28.97f), (31.20f, 30.88f), (0f, 12.5f));
        ShowCar("7", "287", lights: 12);
        Display.LapCounterWidget!.SetLapText(3, 3);
        Display.LapCounterWidget.ShowCheckeredFlagPanel();
        Display.SpecialCommand!.HideClutch();
        Display.SpecialCommand.ShowAvailableDRS();
        var messages = Part<HUDMessagesManager>();
        // Goes through the whole enum, so a new message type shows up here without a change.
        foreach (HUDMessageType type in Enum.GetValues<HUDMessageType>())
            messages.ShowMessage(type);
        Part<UIEnginePenalty>().StartEnginePenalty();
        var banner = Part<UIKivoMessagePanel>();
        banner.SetName("Nightingale");
        banner.SetTeam("Academy");
        banner.SetChrono("1:27.03");
        // Puts the banner at its end position, with no wait for its movement.
        banner._translator.ForceEndPosition();
        Part<UIWrongWay>().EnableUI(true);
    }
}

internal sealed class RaceDisplayStart : RaceDisplayScene
{
    public override string Shows => "the race display on the grid, with the lights and the clutch to hold";
    protected override RaceModeType Type => RaceModeType.Single;

    protected override void Fill()
    {
        var places = (UISinglePositionPanel)Display.PositionPanel;
        places._qualifyingPositionPanel.SceneObject.SetActive(false);
        // The last three rows show places 4 to 6, which puts the player fifth.
        ShowField(places._racePositionPanel, first: 4);
        ShowSectors();
        ShowCar("N", "000", lights: 7);
        Display.LapCounterWidget!.SetLapText(1, 3);
        Display.SpecialCommand!.CancelEngage();
        Display.SpecialCommand.ShowClutch();
        Part<UIRaceLights>().SelectCurrentImage(3);
    }
}

internal sealed class DuelDisplay : RaceDisplayScene
{
    private readonly KivoRacerPilot _rival = new() { GamertagBannerUID = 0, GamertagBadgeUID = 3 };

    public override string Shows => "the race display in a duel, with DRS open and without collisions. The rival has a banner and a badge";
    protected override RaceModeType Type => RaceModeType.Duel;

    /// <summary>
    /// Repeated on each frame after Fill, so the rival's banner and badge appear once their images
    /// have loaded.
    /// </summary>
    protected override void ShowPictures()
    {
        UIPositionPanelItem row = Display.PositionPanel._positionPanelItems[0];
        row.SetGamertag(_rival, useGamertag: true);
        row.SetIsPlayer(false);
    }

    protected override void Fill()
    {
        var places = (UIDuelPositionPanel)Display.PositionPanel;
        // The leader has no gap to show. The typed default picks the overload that takes text and
        // gives it an empty one.
        places._positionPanelItems[0].UpdateItem(1, Color.FromHex(0xF2A03D), "WWM", default(ReadOnlySpan<char>), ongoingPenalty: true);
        places._positionPanelItems[1].SetIsPlayer(true);
        places._positionPanelItems[1].UpdateItem(2, Color.FromHex(0xF2432F), "NGL", 0.57f, ongoingPenalty: false);
        places._timeRaceDisplay!.Text = "00:41.08";
        ShowSectors((28.41f, 28.97f));
        ShowCar("8", "312", lights: 15);
        Display.LapCounterWidget!.SetLapText(1, 1);
        Display.SpecialCommand!.HideClutch();
        Display.SpecialCommand.EngageDRS();
        var sign = Part<UIRemoveCollisionIndicator>();
        // Position and alpha are set directly, so the sign is in place and opaque without its own
        // logic.
        sign._indicatorRectTransform.AnchoredPosition = Vector2.Zero;
        sign._indicatorCanvasGroup.Alpha = 1f;
    }
}

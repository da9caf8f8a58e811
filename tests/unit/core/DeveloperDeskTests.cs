/*
 * Tests the developer desk, its tools and the helpers behind them, such as the combo box, the
 * frame rate analyzer and the ingame console. Tests of components build scene objects, step frames
 * so that the components can react, and then inspect the component tree. The helpers that only
 * compute or format are called directly with fixed input. Errors that a tool logs are acknowledged
 * with ExpectError after the step that causes them.
 */
using Zorvik.Kivo.Event.Debug;
using Zorvik.Tests.Vehicle;
using Zorvik.UI;
using Zorvik.Vehicle;
using static DebugComboBox.DropBoxPosition;

namespace Zorvik.Tests.Core;

public sealed class DeveloperDeskTests : GameTest
{
    [Fact]
    public void DeveloperDeskPagesOpenWithoutARunningGame()
    {
        var desk = new SceneObject("Desk").AddComponent<DeveloperDesk>();
        foreach (string page in new[] { "Game", "Player", "Grands prix", "Race", "Devices", "Network", "Memory" })
        {
            desk.ShowPage(page);
            StepFrames(20);
            // Each page shows its name in brackets as a label, which proves that it was built and
            // survived 20 frames.
            Assert.Contains(desk.GetComponentsInChildren<Label>(), label => label.Text == $"[{page}]");
        }
        desk.IsOpen = false;
        StepFrames(2);
        // Inactive objects are included, so a canvas that was only hidden would fail the test.
        Assert.Empty(desk.GetComponentsInChildren<Canvas>(includeInactive: true));
    }

    [Fact]
    public void InspectorColorCanBeOverriddenOnlyOnceAndIsRestored()
    {
        InspectorColors.PushBackgroundColor(Color.Red);
        // Only one background color can be pushed at a time: the second push logs an error and
        // leaves red in place.
        InspectorColors.PushBackgroundColor(Color.Black);
        ExpectError("A BACKGROUND color has already been pushed.");
        Assert.Equal(Color.Red, DeveloperOverlay.BackgroundColor);
        InspectorColors.PopAllColors();
        // Popping when nothing is pushed does no harm, and the color stays white.
        InspectorColors.PopBackgroundColor();
        Assert.Equal(Color.White, DeveloperOverlay.BackgroundColor);
        Assert.Equal(Color.White, DeveloperOverlay.ContentColor);
    }

    /// <summary>Opens and closes the tools of several pages while no game is running.</summary>
    [Fact]
    public void DeskToolsLeaveNothingBehindWhenClosed()
    {
        var desk = new SceneObject("Desk").AddComponent<DeveloperDesk>();
        foreach (string page in new[] { "Game", "Race", "Devices", "Network" })
        {
            desk.ShowPage(page);
            StepFrames(2);
            // Counted once the page has been built, as the baseline for each of its toggles.
            // Inactive components count too, so hidden leftovers are noticed.
            int count = desk.GetComponentsInChildren<Component>(includeInactive: true).Length;
            foreach (Toggle toggle in desk.GetComponentsInChildren<Toggle>())
            {
                // Each toggle is flipped away from its initial state and back, since some may
                // start switched on. The 20 frames in between let the opened tool run.
                toggle.IsOn = !toggle.IsOn;
                StepFrames(20);
                toggle.IsOn = !toggle.IsOn;
                StepFrames(2);
            }
            // Up to two extra components are tolerated, and fewer than before would mean that
            // closing a tool removed part of the page.
            Assert.InRange(desk.GetComponentsInChildren<Component>(includeInactive: true).Length, count, count + 2);
        }
    }

    /// <summary>The tool's panel lists the car's values. The car isn't simulated while the panel is open.</summary>
    [Fact]
    public void CarIsPausedWhileItsValuesAreTuned()
    {
        CarDynamics car = RoadCar.MakeUnplaced();
        var holder = new SceneObject("Tool");
        // The holder stays inactive until the tool has its parts and its car, so it first becomes
        // active with everything set.
        holder.SetActive(false);
        var tool = holder.AddComponent<UICarDynamics>();
        DeveloperDesk.MakeDynamics(tool);
        tool.Dynamics = car;
        holder.SetActive(true);
        StepFrames(2);
        Assert.False(tool.PanelContent.SceneObject.ActiveSelf);
        // Pressing is enough to open the panel and pause the car, before the translator reaches
        // its maximum.
        tool.Translator.CurrentState = TouchTranslator.TranslatorState.Min_Pressed;
        Assert.True(tool.PanelContent.SceneObject.ActiveSelf);
        Assert.True(car.IsSimulationPaused);
        tool.Translator.CurrentState = TouchTranslator.TranslatorState.Max_Pressed;
        UIVariable[] rows = tool.GetComponentsInChildren<UIVariable>();
        // The number of tunable values. It has to change along with the rows of the panel.
        Assert.Equal(29, rows.Length);
        UIVariable mass = rows.First(static row => row.Name == "Mass");
        float before = car.Mass;
        // One step adds 10 to the mass, and the row shows the result without decimals. The default
        // is the value the car had before.
        mass.Add();
        Assert.Equal((before + 10f, $"{before + 10f:0}"), (car.Mass, mass._textValue.Text));
        mass.SetDefaultValue();
        Assert.Equal((before, true), (car.Mass, car.IsSimulationPaused));
        tool.Translator.CurrentState = TouchTranslator.TranslatorState.Min;
        Assert.False(tool.PanelContent.SceneObject.ActiveSelf);
        Assert.False(car.IsSimulationPaused);
    }

    [Fact]
    public void FailingToolIsLoggedAndTheDeskStaysOpen()
    {
        var desk = new SceneObject("Desk").AddComponent<DeveloperDesk>();
        desk.ShowPage("Devices");
        StepFrames(2);
        // The button is found through its label, and its click handler fails on purpose. The
        // exception is logged instead of reaching this test, and the desk stays open.
        desk.GetComponentsInChildren<Label>()
            .First(static label => label.Text == "An error that nobody expects")
            .GetComponentInParent<Button>()!
            .Clicked.Invoke();
        ExpectError("Button press exception");
        StepFrames(2);
        Assert.True(desk.IsOpen);
    }

    /// <summary>
    /// The list is 120 high, 30 for each of 4 items. At y = 550 it would end at 670, beyond the
    /// height of 600, so it moves up to 480. Sideways it isn't limited: 100 - 120 = -20 is kept.
    /// </summary>
    [Theory]
    [InlineData(Right, 200f, 550f, 280f, 480f)]
    [InlineData(Left, 100f, 550f, -20f, 480f)]
    [InlineData(Left, 100f, 10f, -20f, 10f)]
    [InlineData(Bottom, 100f, 100f, 100f, 130f)]
    internal void ComboBoxListIsPlacedBesideItsButton(DebugComboBox.DropBoxPosition position, float x, float y, float listX, float listY) =>
        Assert.Equal(new Rect(listX, listY, 120f, 120f), DebugComboBox.PlaceList(new Rect(x, y, 80f, 30f), 4, position, 600f));

    [Fact]
    public void ComboBoxRaisesSelectionOnlyIfTheUserChoosesAnItem()
    {
        var box = new DebugComboBox("None", ["a", "b"]);
        List<int> heard = [];
        box.Selection += chosen => heard.Add(chosen.SelectedItemIndex);
        box.Choose(1);
        Assert.Equal("b", box.ButtonContent);
        // Setting the index from code raises no event, so only the choice of 1 is heard. Index 2
        // is past the two items, and the button falls back to its default text.
        box.SelectedItemIndex = 2;
        Assert.Equal("None", box.ButtonContent);
        Assert.Equal([1], heard);
    }

    [Fact]
    public void FpsAnalyzerCountsFramesByFrameRate()
    {
        var analyzer = new FpsAnalyzer();
        for (int i = 0; i < 3; i++)
            analyzer.Measure(0.2f, 0.1f);
        // The rate comes from the first argument, 1 / 0.2 = 5, not from the second.
        Assert.Equal(5f, analyzer.CurrentFps, 0.001f);
        // Drops the three frames above, so they count in neither the ticks nor the minimum.
        analyzer.ResetRecording();
        foreach (float rate in new[] { 16f, 32f, 64f, 64f })
            analyzer.Measure(1f / rate, 0f);
        // A frame that took no time would have an infinite rate.
        analyzer.Measure(0f, 0f);
        Assert.Equal(4, analyzer.Ticks);
        Assert.Equal(16f, analyzer.MinFps);
        Assert.Equal(64f, analyzer.MaxFps);
        // This is the mean of the rates, (16 + 32 + 64 + 64) / 4 = 44, not frames divided by time.
        // The rates are powers of two, whose reciprocals are exact floats, so no tolerance is
        // needed.
        Assert.Equal(44f, analyzer.AverageFps);
        // One of four frames falls into range 1, one into range 3 and two into range 6, which has
        // no upper limit.
        Assert.Equal([0f, 0.25f, 0f, 0.25f, 0f, 0f, 0.5f], Enumerable.Range(0, 7).Select(i => analyzer.GetRatio((FpsAnalyzer.FpsRange)i)));
        // The slash would separate folders in a path and is replaced. The numbers at the end are
        // minimum, average and maximum.
        Assert.Equal("A_B_2019-3-7_9-5-3_16-44-64.txt", analyzer.GenerateFileName("A/B", new DateTime(2019, 3, 7, 9, 5, 3)));
    }

    [Fact]
    public void FpsAnalyzerWritesAReport()
    {
        var analyzer = new FpsAnalyzer();
        foreach (float rate in new[] { 16f, 64f })
            analyzer.Measure(1f / rate, 1f / rate);
        analyzer.WriteLog();
        // The pattern fixes only the end of the name, as the start depends on the current time.
        // Single also fails if more than one report was written.
        string[] lines = File.ReadAllLines(Assert.Single(Directory.GetFiles(Path.Combine(DataFolder, "Benchmarks"), "*_16-40-64.txt")));
        // The values depend on the machine and the time, so only the labels before the separator
        // are compared.
        Assert.Equal(
            [
                "Date",
                "Time",
                "Race",
                "",
                "SYSTEM SPECS",
                "Device name",
                "Model",
                "CPU",
                "CPU frequency",
                "System memory",
                "Graphics API",
                "Graphics device vendor",
                "Graphics memory",
                "VSync mode",
                "",
                "PERFS",
                "Average",
                "Min",
                "Max",
                "Total time",
            ],
            lines[..20].Select(static line => line.Split(" : ")[0])
        );
        // The total time is 1/16 + 1/64 = 0.078 s, which is rounded to 0.1.
        Assert.Equal(["Average : 40.0 fps", "Min : 16.0 fps", "Max : 64.0 fps", "Total time : 0.1 sec"], lines[16..20]);
        Assert.Equal(["10-20 fps : 50.0 %", "60+ fps : 50.0 %"], lines[20..].Where(static line => !line.EndsWith(" 0.0 %")));
    }

    [Fact]
    public void IngameConsoleCollapsesRepeatedLines()
    {
        var console = new SceneObject("Console").AddComponent<IngameConsole>();
        foreach (string line in new[] { "A", "A\n", "B", "A" })
            Log.Info(line);
        var other = new Thread(static () => Log.Info("C"));
        other.Start();
        // Waiting for the thread puts C after the four lines above. The frames that follow let the
        // console take in lines from both threads.
        other.Join();
        StepFrames(2);
        Assert.Equal(["A", "A", "B", "A", "C"], console.ListShown().Select(line => console.Logs[line].message));
        console.Collapse = true;
        // Only neighbors are merged: the A after B stays. The line break at the end of the second
        // A doesn't make it a different line.
        Assert.Equal(["A", "B", "A", "C"], console.ListShown().Select(line => console.Logs[line].message));
    }

    /// <summary>
    /// With a sub score, the score is sent as it is and the sub score is multiplied by 10,000,000.
    /// Without one, the score itself is multiplied and 0 is sent as the sub score.
    /// </summary>
    [Theory]
    [InlineData("3", "92.5", true, 3, 925_000_000)]
    [InlineData("92.5", "", false, 925_000_000, 0)]
    public void DebugScoresAreConvertedToTheUnitOfTheServices(string score, string subScore, bool hasSubScore, long sent, long sentSubScore)
    {
        Assert.Equal((sent, sentSubScore), GPEventDebugSeriesControl.Read(score, subScore, hasSubScore));
        Assert.Throws<FormatException>(() => GPEventDebugSeriesControl.Read("abc", subScore, hasSubScore));
    }

    [Fact]
    public void ScreenshotFileIsNamedAfterDateSizeAndCamera() =>
        Assert.Equal(
            "2026-01-02_03-04-05_640x360_Left_Rear.png",
            HighResScreenshotTool.MakeFileName(new DateTime(2026, 1, 2, 3, 4, 5), 640, 360, "Left/Rear")
        );
}

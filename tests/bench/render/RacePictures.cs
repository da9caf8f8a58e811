namespace Zorvik.Benchmarks.Render;

/// <summary>What a picture of a race of eight cars costs where the processor has to draw it, with the quality that such a machine gets.</summary>
public sealed class RacePictures : IMeasurement
{
    private const int Cars = 8, Pictures = 30;

    /// <summary>In seconds: smoke lies over the grid; later the field is on its way.</summary>
    private static readonly (string Name, int After)[] _moments = [("as the race starts", 1), ("on the way", 20)];

    public IEnumerable<Figure> Measure()
    {
        string folder = GameLoop.Options.DataFolder!;
        GameLoop.Stop();
        try
        {
            GameLoop.Start(new GameOptions { HasWindow = true, Width = 1280, Height = 720, FullScreen = false, DataFolder = folder });
        }
        catch (InvalidOperationException)
        {
            yield break;
        }
        // Only what is measured is drawn.
        GraphicsDevice card = GraphicsDevice.Current, none = new RecordingDevice();
        GraphicsDevice.Current = none;
        using var game = new ShippedGame();
        WholeRace.Begin(Cars).MainRacer!.Actor!.IsAutomatic = true;
        foreach ((string name, int seconds) in _moments)
        {
            for (int i = 0; i < seconds * Clock.StepsPerSecond; i++) GameLoop.Step();
            (GraphicsDevice.Current, Camera.IsScreenCovered) = (card, false);
            GameLoop.Step();
            yield return new Figure($"Race picture of 1280 x 720, {name}", Measuring.ProcessorMilliseconds(static () => DrawingStage.Run(), Pictures), "ms");
            (GraphicsDevice.Current, Camera.IsScreenCovered) = (none, true);
        }
        GraphicsDevice.Current = card;
    }
}

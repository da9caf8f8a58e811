using System.Globalization;
using System.Runtime.CompilerServices;

[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Zorvik.Tests;

/// <summary>Runs the engine without a window for one test, with files in a folder of its own. Unexpected errors fail the test.</summary>
public abstract class EngineTest : IDisposable
{
    private const int MaxLogLines = 8;
    private const int MaxWaitFrames = 6000;
    private const int FastFrames = 100;

    /// <summary>The seed of <see cref="SharedRandom"/>. Races go differently with another seed, for example with KIVO_LUCK=7.</summary>
    private static readonly int _seed = int.Parse(Environment.GetEnvironmentVariable("KIVO_LUCK") ?? "1");

    /// <summary>Frames per second. KIVO_FRAME_RATE=144 finds code that only works at 60.</summary>
    private static readonly double _frameRate = double.Parse(
        Environment.GetEnvironmentVariable("KIVO_FRAME_RATE") ?? "60",
        CultureInfo.InvariantCulture
    );

    private static readonly Queue<string> _logLines = new();

    private readonly List<string> _errors = [];
    private static double _framesDue;

    protected string DataFolder { get; } = Directory.CreateTempSubdirectory("kivo-test-").FullName;

    protected EngineTest()
    {
        Log.ToConsole = false;
        Log.Written += RecordLog;
        GameLoop.Start(new GameOptions { DataFolder = DataFolder });
        SharedRandom.Seed(_seed);
    }

    /// <summary>The errors logged so far. A test removes those that it expects, see <see cref="ExpectError"/>.</summary>
    protected IReadOnlyList<string> Errors => _errors;

    /// <summary>Asserts that an error with this text was logged, and removes it from the list.</summary>
    protected void ExpectError(string part)
    {
        int index = _errors.FindIndex(error => error.Contains(part));
        Assert.True(index >= 0, $"no error says \"{part}\"; logged were: {string.Join(" | ", _errors)}");
        _errors.RemoveAt(index);
    }

    /// <summary>Clears all errors, for failures that log more lines than a test needs to check.</summary>
    protected void ClearErrors() => _errors.Clear();

    /// <summary>Fails the test and reports the latest log lines.</summary>
    protected static void GiveUp(string what)
    {
        lock (_logLines)
            Assert.Fail($"Waited in vain for {what}. The log ends with:\n{string.Join('\n', _logLines)}");
    }

    /// <summary>
    /// Steps this many frames of 1/60 s, or the same time at another frame rate. Tests that count single frames call <see cref="GameLoop.Step"/>
    /// instead.
    /// </summary>
    protected internal static void StepFrames(int count)
    {
        if (Clock.FrameCount == 0)
            _framesDue = 0.0;
        for (int i = 0; i < count; i++)
        {
            for (_framesDue += _frameRate / 60.0; _framesDue > 0.001; _framesDue--)
                GameLoop.Step(1.0 / _frameRate);
        }
    }

    /// <summary>Steps frames until the condition is true.</summary>
    /// <param name="pause">
    /// Milliseconds of real time to wait per frame after the first 100 frames. Slow work can then finish before the game times out.
    /// </param>
    protected static void Await(Func<bool> isTrue, [CallerArgumentExpression(nameof(isTrue))] string what = "", int pause = 0)
    {
        for (int i = 0; i < MaxWaitFrames; i++)
        {
            if (isTrue())
                return;
            StepFrames(1);
            // Frames take no real time here, but files, worker threads and services do.
            if (i % 10 == 0)
                Thread.Sleep(1);
            if (pause > 0 && i > FastFrames)
                Thread.Sleep(pause);
        }
        GiveUp(what);
    }

    public virtual void Dispose()
    {
        GameLoop.Stop();
        Log.Written -= RecordLog;
        try
        {
            Directory.Delete(DataFolder, recursive: true);
        }
        catch (IOException) when (OperatingSystem.IsWindows())
        {
            // A service that hasn't stopped yet may still have files open, which Windows can't delete.
        }
        GC.SuppressFinalize(this);
        Assert.Empty(_errors);
    }

    private void RecordLog(string message, string stackTrace, LogLevel level)
    {
        lock (_logLines)
        {
            _logLines.Enqueue(message);
            if (_logLines.Count > MaxLogLines)
                _logLines.Dequeue();
        }
        if (level is not (LogLevel.Error or LogLevel.Exception or LogLevel.Assert))
            return;
        lock (_errors)
            _errors.Add(message);
    }
}

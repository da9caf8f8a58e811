using System.Globalization;
using System.Runtime.CompilerServices;

[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Zorvik.Tests;

/// <summary>Runs the engine without a window for one test, with files in a folder of its own, and fails on errors that nobody expected.</summary>
public abstract class EngineTest : IDisposable
{
    private const int MaxLogLines = 8, MaxWaitFrames = 6000, FastFrames = 100;

    /// <summary>The same luck for everybody: races differ with it. Others can be tried with KIVO_LUCK=7.</summary>
    private static readonly int _seed = int.Parse(Environment.GetEnvironmentVariable("KIVO_LUCK") ?? "1");

    /// <summary>Frames per second. KIVO_FRAME_RATE=144 finds what only works at 60.</summary>
    private static readonly double _frameRate = double.Parse(Environment.GetEnvironmentVariable("KIVO_FRAME_RATE") ?? "60", CultureInfo.InvariantCulture);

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

    /// <summary>Error lines so far. Take out those that a test provokes.</summary>
    protected IReadOnlyList<string> Errors => _errors;

    /// <summary>Asserts that an error with this text was logged, and forgives it.</summary>
    protected void ExpectError(string part)
    {
        int index = _errors.FindIndex(error => error.Contains(part));
        Assert.True(index >= 0, $"no error says \"{part}\"; logged were: {string.Join(" | ", _errors)}");
        _errors.RemoveAt(index);
    }

    /// <summary>For failures that are told in more lines than a test wants to know.</summary>
    protected void ClearErrors() => _errors.Clear();

    /// <summary>Fails, and tells what the log said last.</summary>
    protected static void GiveUp(string what)
    {
        lock (_logLines) Assert.Fail($"Waited in vain for {what}. The log ends with:\n{string.Join('\n', _logLines)}");
    }

    /// <summary>
    /// Steps as many frames of 1/60 s, or what takes as long at another frame rate. Each brings one physics step. Tests that count single
    /// frames call <see cref="GameLoop.Step"/> instead.
    /// </summary>
    protected internal static void StepFrames(int count)
    {
        if (Clock.FrameCount == 0) _framesDue = 0.0;
        for (int i = 0; i < count; i++)
            for (_framesDue += _frameRate / 60.0; _framesDue > 0.001; _framesDue--) GameLoop.Step(1.0 / _frameRate);
    }

    /// <summary>Steps frames until it is true.</summary>
    /// <param name="pause">Milliseconds of the real clock for each frame after the first ones, where the game's own patience would end before a busy machine is done.</param>
    protected static void Await(Func<bool> isTrue, [CallerArgumentExpression(nameof(isTrue))] string what = "", int pause = 0)
    {
        for (int i = 0; i < MaxWaitFrames; i++)
        {
            if (isTrue()) return;
            StepFrames(1);
            // Frames take no time here, but files, workers and services beside them do.
            if (i % 10 == 0) Thread.Sleep(1);
            if (pause > 0 && i > FastFrames) Thread.Sleep(pause);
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
            // Services that end later still have files open, and Windows deletes none of those.
        }
        GC.SuppressFinalize(this);
        Assert.Empty(_errors);
    }

    private void RecordLog(string message, string stackTrace, LogLevel level)
    {
        lock (_logLines)
        {
            _logLines.Enqueue(message);
            if (_logLines.Count > MaxLogLines) _logLines.Dequeue();
        }
        if (level is not (LogLevel.Error or LogLevel.Exception or LogLevel.Assert)) return;
        lock (_errors) _errors.Add(message);
    }
}

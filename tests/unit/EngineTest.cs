[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Zorvik.Tests;

/// <summary>Runs the engine without a window for one test, with files in a folder of its own, and fails on errors that nobody expected.</summary>
public abstract class EngineTest : IDisposable
{
    private readonly List<string> _errors = [];

    protected string DataFolder { get; } = Directory.CreateTempSubdirectory("kivo-test-").FullName;

    protected EngineTest()
    {
        Log.ToConsole = false;
        Log.Written += Remember;
        GameLoop.Start(new GameOptions { DataFolder = DataFolder });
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
    protected void Forgive() => _errors.Clear();

    protected static void StepFrames(int count)
    {
        for (int i = 0; i < count; i++) GameLoop.Step();
    }

    public virtual void Dispose()
    {
        GameLoop.Stop();
        Log.Written -= Remember;
        Directory.Delete(DataFolder, recursive: true);
        GC.SuppressFinalize(this);
        Assert.Empty(_errors);
    }

    private void Remember(string message, string stackTrace, LogLevel level)
    {
        if (level is not (LogLevel.Error or LogLevel.Exception or LogLevel.Assert)) return;
        lock (_errors) _errors.Add(message);
    }
}

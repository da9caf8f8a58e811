namespace Zorvik.Tests.Storage;

/// <summary>Base class for tests of stored files. Records the game's warnings.</summary>
public abstract class StorageTest : GameTest
{
    protected List<string> Warnings { get; } = [];

    protected StorageTest() => Log.Written += RecordWarning;

    public override void Dispose()
    {
        Log.Written -= RecordWarning;
        base.Dispose();
    }

    protected string PathOf(string name) => Path.Combine(DataFolder, name);

    protected static void StepSeconds(float seconds)
    {
        for (int i = 0; i < seconds * 10f; i++)
            GameLoop.Step(0.1);
    }

    private void RecordWarning(string message, string stackTrace, LogLevel level)
    {
        if (level is LogLevel.Warning)
            Warnings.Add(message);
    }
}

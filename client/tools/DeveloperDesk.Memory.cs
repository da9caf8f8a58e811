using Zorvik.MemoryProfiler;

// The page for memory analysis.
public sealed partial class DeveloperDesk
{
    private MemoryPage? _memory;

    private void FillMemory(DeveloperWindow page)
    {
        _memory ??= new MemoryPage(() => _isStale = true);
        _memory.Fill(page);
        page.Toggles(Switch<MemoryProfilerUi>("Buttons over the game"));
        _memory.ShowTree(Transform);
    }
}

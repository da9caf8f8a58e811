namespace Zorvik.Graphics;

/// <summary>The quality mode for a model of graphics card, if the processor is fast enough.</summary>
[Storable]
public sealed class AndroidGPUModel
{
    [Authored]
    internal string _tag = "";

    [Authored]
    internal int _cpuProcessorCount;

    [Authored]
    internal int _cpuFrequency;

    [Authored]
    internal GraphicsQualityMode _mode = GraphicsQualityMode.Medium;

    /// <summary>Words that must all occur in the card's name.</summary>
    public string Tag
    {
        get => _tag;
        set => _tag = value;
    }

    public int CpuProcessorCount
    {
        get => _cpuProcessorCount;
        set => _cpuProcessorCount = value;
    }

    /// <summary>The minimum frequency of the processor in MHz.</summary>
    public int CpuFrequency
    {
        get => _cpuFrequency;
        set => _cpuFrequency = value;
    }

    public GraphicsQualityMode Mode
    {
        get => _mode;
        set => _mode = value;
    }

    public bool Match(string gpuDeviceModel, int cpuProcessorCount, int cpuFrequency) =>
        Array.TrueForAll(_tag.Split(' '), word => gpuDeviceModel.Contains(word, StringComparison.OrdinalIgnoreCase))
        && cpuProcessorCount >= _cpuProcessorCount
        && cpuFrequency >= _cpuFrequency;
}

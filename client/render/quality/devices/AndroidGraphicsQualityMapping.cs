namespace Zorvik.Graphics;

/// <summary>What each make of graphics card can do. Desktops are looked up here as well.</summary>
public sealed class AndroidGraphicsQualityMapping : DataAsset
{
    [Authored]
    internal List<AndroidGPUBrand> _gpuBrands =
    [
        new("Nvidia", "NVIDIA"),
        new("Adreno", "Adreno"),
        new("ARM", "Mali"),
        new("ImgTec", "PowerVR"),
        new("Vivante", "Vivante"),
    ];

    public List<AndroidGPUBrand> GpuBrands => _gpuBrands;

    /// <summary>The first brand that knows the card decides, even when it answers that it can't tell.</summary>
    public GraphicsQualityMode GetModeFromGPUDeviceModel(string gpuDeviceName, string gpuDeviceVersion, int cpuProcessorCount, int cpuFrequency)
    {
        if (_gpuBrands.Find(brand => brand.CanHandleBrand(gpuDeviceName, gpuDeviceVersion)) is { } known)
            return known.GetGraphicsQualityMode(gpuDeviceName, gpuDeviceVersion, cpuProcessorCount, cpuFrequency);
        Logger.LogWarning(nameof(AndroidGraphicsQualityMapping), $"Cannot find device : {gpuDeviceName}. Fallback to CPU bench.");
        return GraphicsQualityMode.AutomaticOrDefault;
    }
}

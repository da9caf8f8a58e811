namespace Zorvik.Graphics;

/// <summary>Maps graphics cards to quality modes. Also used for desktops.</summary>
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

    /// <summary>Returns the mode for a graphics card, or AutomaticOrDefault if the card is unknown.</summary>
    public GraphicsQualityMode GetModeFromGPUDeviceModel(
        string gpuDeviceName,
        string gpuDeviceVersion,
        int cpuProcessorCount,
        int cpuFrequency
    )
    {
        if (_gpuBrands.Find(brand => brand.CanHandleBrand(gpuDeviceName, gpuDeviceVersion)) is { } gpuBrand)
            return gpuBrand.GetGraphicsQualityMode(gpuDeviceName, gpuDeviceVersion, cpuProcessorCount, cpuFrequency);
        Logger.LogWarning(nameof(AndroidGraphicsQualityMapping), $"Cannot find device : {gpuDeviceName}. Fallback to CPU bench.");
        return GraphicsQualityMode.AutomaticOrDefault;
    }
}

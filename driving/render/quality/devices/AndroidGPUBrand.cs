/*
 * Finds the quality mode for a graphics card within one brand. The brand tag decides whether the
 * card belongs here; then the models are searched by the card's name alone and, if that fails, by
 * name and version together.
 */
namespace Zorvik.Graphics;

/// <summary>A brand of graphics cards and its models.</summary>
[Storable]
public sealed class AndroidGPUBrand
{
    [Authored]
    internal List<AndroidGPUModel> _gpuDeviceModelsToMode = [];

    [Authored]
    internal string _brandName = "";

    [Authored]
    internal string _brandTag = "";

    public AndroidGPUBrand() { }

    public AndroidGPUBrand(string brandName, string brandTag) => (_brandName, _brandTag) = (brandName, brandTag);

    public List<AndroidGPUModel> DeviceGPUModels => _gpuDeviceModelsToMode;
    public string BrandName => _brandName;
    public string BrandTag => _brandTag;

    public bool CanHandleBrand(string gpuDeviceName, string gpuDeviceVersion) =>
        $"{gpuDeviceName} {gpuDeviceVersion}".Contains(_brandTag, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Returns the mode for a graphics card, or AutomaticOrDefault if the card is unknown. If several models match, the last one applies.
    /// </summary>
    public GraphicsQualityMode GetGraphicsQualityMode(
        string gpuDeviceName,
        string gpuDeviceVersion,
        int cpuProcessorCount,
        int cpuFrequency
    )
    {
        if (!CanHandleBrand(gpuDeviceName, gpuDeviceVersion))
            return GraphicsQualityMode.AutomaticOrDefault;
        // Any matching model ends the search, even one whose mode is AutomaticOrDefault, because
        // only null means not found.
        if (Find(gpuDeviceName) is { } byName)
            return byName;
        string full = $"{gpuDeviceName} {gpuDeviceVersion}";
        Logger.LogWarning(
            nameof(AndroidGPUBrand),
            $"Device not found with GPU device name ({gpuDeviceName}). Starting new search with version : {full}"
        );
        return Find(full) ?? GraphicsQualityMode.AutomaticOrDefault;

        GraphicsQualityMode? Find(string text)
        {
            // The last match wins, so specific models belong after general ones. With the tags
            // "Adreno" and then "Adreno 650", the card "Adreno (TM) 650" matches both and gets the
            // second mode, provided the processor meets that model's minimums.
            if (_gpuDeviceModelsToMode.FindLast(model => model.Match(text, cpuProcessorCount, cpuFrequency)) is not { } found)
                return null;
            Logger.Log(nameof(AndroidGPUBrand), $"Device found : {text}\n-> Tag : {found.Tag} = {found.Mode}");
            return found.Mode;
        }
    }
}

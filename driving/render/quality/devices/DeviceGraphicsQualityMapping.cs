/*
 * Lowers a mode that was already determined if the device's model name contains the name of a
 * listed brand. A brand's mode is an upper limit, so it never raises the previous mode.
 */
namespace Zorvik.Graphics;

/// <summary>Devices that get a lower mode than their hardware suggests.</summary>
public sealed class DeviceGraphicsQualityMapping : DataAsset
{
    [Authored]
    internal List<DeviceBrand> _deviceBrands = [];

    public List<DeviceBrand> DeviceBrands => _deviceBrands;

    /// <summary>
    /// Only the first matching brand is asked. If it doesn't lower the mode, later matches are not
    /// tried, so the order of the list matters.
    /// </summary>
    public GraphicsQualityMode GetModeFromDeviceModel(string deviceModel, GraphicsQualityMode previousMode) =>
        _deviceBrands.Find(brand => brand.CanHandleBrand(deviceModel))?.GetGraphicsQualityMode(deviceModel, previousMode) ?? previousMode;
}

/// <summary>A family of devices with its maximum mode.</summary>
[Storable]
public sealed class DeviceBrand
{
    [Authored]
    internal string _name = "";

    [Authored]
    internal GraphicsQualityMode _mode = GraphicsQualityMode.VeryHigh;

    public DeviceBrand() { }

    public DeviceBrand(string name, GraphicsQualityMode mode) => (_name, _mode) = (name, mode);

    public string Name => _name;
    public GraphicsQualityMode Mode => _mode;

    public bool CanHandleBrand(string deviceModel) => deviceModel.Contains(_name, StringComparison.OrdinalIgnoreCase);

    public GraphicsQualityMode GetGraphicsQualityMode(string deviceModel, GraphicsQualityMode previousMode)
    {
        // Modes compare by number: a limit of Medium (2) turns VeryHigh (4) into Medium but leaves
        // Low (1). Obsolete (5) needs its own check, or a limit would turn it into a supported
        // mode.
        if (
            !CanHandleBrand(deviceModel)
            || _mode >= previousMode
            || previousMode is GraphicsQualityMode.AutomaticOrDefault or GraphicsQualityMode.Obsolete
        )
            return previousMode;
        Logger.LogWarning(
            nameof(DeviceBrand),
            $"Brand {_name} does not support quality mode above {_mode}. So switch from {previousMode} to {_mode}."
        );
        return _mode;
    }
}

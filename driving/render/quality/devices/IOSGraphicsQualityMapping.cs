namespace Zorvik.Graphics;

/// <summary>The graphics quality mode for each model of phone or tablet.</summary>
public sealed class IOSGraphicsQualityMapping : DataAsset
{
    [Authored]
    internal PlatformModeCollection _deviceModelToMode = new(); // Stored; nothing reads it.

    public PlatformModeCollection DeviceModelToMode => _deviceModelToMode;

    public static GraphicsQualityMode GetModeFromDeviceModel(string deviceModel) =>
        throw new NotImplementedException("Cannot call IOSGraphicsQualityMapping from other target than IOS.");
}

public sealed class PlatformModeCollection : SerializableDictionary<string, GraphicsQualityMode>;

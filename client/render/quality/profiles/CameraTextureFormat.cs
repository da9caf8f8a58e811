namespace Zorvik.Graphics;

/// <summary>How finely cameras and reflections tell brightness apart.</summary>
public enum CameraTextureFormat
{
    LDR = 0,
    HDR_Medium = 1,
    HDR_Full = 2,
}

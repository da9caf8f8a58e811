namespace Zorvik.Graphics;

/// <summary>The dynamic range of cameras and reflections.</summary>
public enum CameraTextureFormat
{
    LDR = 0,
    HDR_Medium = 1,
    HDR_Full = 2,
}

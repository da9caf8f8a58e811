namespace Zorvik.Common;

/// <summary>Saves a camera's view as an image of any size, with or without its background.</summary>
public static class HighResScreenshotTool
{
    private const string FileNamePattern = "{0:yyyy-MM-dd_HH-mm-ss}_{1}x{2}_{3}.png";
    private const string OwnFolder = "Screenshots";

    // In bits.
    private static readonly int TRANSPARENT_RENDER_TEXTURE_DEPTH = 32;
    private static readonly int OPAQUE_RENDER_TEXTURE_DEPTH = 24;

    /// <param name="folderPath">Empty for the desktop, or for the game's screenshot folder if there is no desktop.</param>
    /// <param name="fileName">Empty for a name with the time, size and camera.</param>
    public static void Capture(Engine.Camera camera, int width, int height, bool transparent, string? folderPath, string? fileName)
    {
        Texture picture = Draw(camera, width, height, transparent);
        try
        {
            if (string.IsNullOrEmpty(fileName))
                fileName = MakeFileName(DateTime.Now, width, height, camera.Name);
            if (string.IsNullOrEmpty(folderPath))
                folderPath = FindFolder();
            string path = Path.Combine(folderPath, fileName);
            File.WriteAllBytes(path, picture.EncodePng(isOpaque: !transparent));
            Logger.Log(nameof(HighResScreenshotTool), $"Screenshot taken: {path}");
        }
        finally
        {
            EngineObject.DestroyNow(picture);
        }
    }

    /// <summary>Returns a default file name. Replaces invalid characters, because the camera's name may contain any.</summary>
    internal static string MakeFileName(DateTime now, int width, int height, string camera) =>
        string.Join(
            '_',
            string.Format(System.Globalization.CultureInfo.InvariantCulture, FileNamePattern, now, width, height, camera)
                .Split(Path.GetInvalidFileNameChars())
        );

    private static Texture Draw(Engine.Camera camera, int width, int height, bool transparent)
    {
        var target = new RenderTexture(width, height, transparent ? TRANSPARENT_RENDER_TEXTURE_DEPTH : OPAQUE_RENDER_TEXTURE_DEPTH);
        RenderTexture? formerTarget = camera.TargetTexture;
        RenderTexture? formerActive = RenderTexture.Active;
        try
        {
            camera.TargetTexture = target;
            camera.Render();
            return target.ReadBack();
        }
        finally
        {
            camera.TargetTexture = formerTarget;
            RenderTexture.Active = formerActive;
            EngineObject.DestroyNow(target);
        }
    }

    private static string FindFolder()
    {
        string desktop = Environment.GetFolderPath(Environment.SpecialFolder.DesktopDirectory);
        if (desktop.Length > 0 && Directory.Exists(desktop))
            return desktop;
        return Directory.CreateDirectory(Path.Combine(Device.PersistentFolder, OwnFolder)).FullName;
    }
}

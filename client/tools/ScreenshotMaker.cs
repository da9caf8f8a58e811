using System.Collections;
using Zorvik.Kivo.Player;

/// <summary>Saves a screenshot when the player presses F3.</summary>
public sealed class ScreenshotMaker : Singleton<ScreenshotMaker>
{
    private const string OwnFolder = "Screenshots";

    [Authored]
    internal string _fileName = "screenshot";

    /// <summary>The folder for screenshots. Empty for a subfolder of the player's own game files.</summary>
    [Authored]
    internal string _filePath = "";

    /// <summary>Scale of the image relative to the window's width and height.</summary>
    [Authored]
    internal int _superSize = 2;

    private int _screenshotCount;
    private Task _saving = Task.CompletedTask;

    private string Folder =>
        _filePath.Length > 0 ? _filePath : Path.Combine(PersonalSettings.GetHomeFolder(Device.PersistentFolder), OwnFolder);

    protected override void OnFrame()
    {
        if (Keyboard.WasPressed(Key.F3))
            StartRoutine(Save());
    }

    protected override void OnAppQuit() => _saving.Wait();

    /// <summary>Captures the current frame. Another thread saves the image, because compressing it takes seconds.</summary>
    private IEnumerator Save()
    {
        yield return WaitEndOfFrame.Instance;
        Texture picture = Screen.Capture(_superSize);
        Task saving = _saving = _saving.ContinueWith(_ => Write(picture), TaskScheduler.Default);
        while (!saving.IsCompleted)
            yield return null;
        Destroy(picture);
    }

    private void Write(Texture picture)
    {
        string path = "";
        try
        {
            Directory.CreateDirectory(Folder);
            do path = Path.Combine(Folder, $"{_fileName}{++_screenshotCount}.png");
            while (File.Exists(path));
            File.WriteAllBytes(path, picture.EncodePng());
            Logger.Log(nameof(ScreenshotMaker), $"Saved {path}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(ScreenshotMaker), $"The screenshot couldn't be saved: {error.Message}", error);
            // Delete the incomplete file that a full disk leaves behind.
            if (File.Exists(path))
                File.Delete(path);
        }
    }
}

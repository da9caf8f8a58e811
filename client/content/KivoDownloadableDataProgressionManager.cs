namespace Zorvik.DownloadableData;

/// <summary>Downloads what the series' own kinds of races need. All of it comes with the game.</summary>
public abstract class KivoDownloadableDataProgressionManager : DownloadableDataProgressionManager
{
    /// <param name="loadFinished">Told whether the player has stopped the download.</param>
    public static void LoadDownloadableDataTagsDuelHelper(Action<bool> loadFinished) => loadFinished(false);
}

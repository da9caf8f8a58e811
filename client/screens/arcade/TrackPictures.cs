using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Brenik.UI;

/// <summary>Shows a picture of the chosen track behind the panels.</summary>
public sealed class TrackPictures : Component
{
    [Authored]
    internal MainMenuBackgroundSwitcher _switcher = null!;

    private readonly Dictionary<string, ResourceData> _pictures = [];
    private string _requestedPath = "";

    public void Show(string level)
    {
        if (level == _requestedPath)
            return;
        _requestedPath = level;
        if (_pictures.TryGetValue(level, out ResourceData? picture))
        {
            OnLoaded(picture.GetAsset<Sprite>(), level);
            return;
        }
        KivoTrack? track = DatabaseManager
            .TryGetInstance?.GetCatalog<KivoRacesCatalog>()
            ?.ConstructTracksArray()
            .FirstOrDefault(track => track.LevelName == level);
        if (track is null)
            return;
        picture = new ResourceData();
        _pictures[level] = picture;
        RoutineManager.Start(picture.LoadAssetRoutine<Sprite>(track.TrackPreviewPath, OnLoaded, level));
    }

    protected override void OnDestroy()
    {
        foreach (ResourceData picture in _pictures.Values)
            picture.Delete();
        _pictures.Clear();
    }

    /// <summary>Shows the picture, unless the players have chosen another track while it was loading.</summary>
    private void OnLoaded(Sprite? picture, object? level)
    {
        if (this != null && picture is not null && Equals(level, _requestedPath))
            _switcher.SwitchBackground(picture);
    }
}

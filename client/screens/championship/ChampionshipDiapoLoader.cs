using Zorvik.Common;

namespace Zorvik.UI;

/// <summary>Loads one layer of a championship's slide. A slide is a picture made of several layers.</summary>
public sealed class ChampionshipDiapoLoader
{
    private const string Folder = "GUI/SpritesBundles/Menus/Map/ChampionshipDiapo/";

    private Image? _targetImage;
    private string _path = "";

    /// <param name="fileName">Name of the layer, or the full path of any other picture. Empty if the slide has no such layer.</param>
    public void BeginLoadDiapoSprite(Image targetImage, string fileName)
    {
        _targetImage = targetImage;
        _path = fileName.Length == 0 || fileName.Contains('/') ? fileName : Folder + fileName;
        targetImage.SceneObject.SetActive(_path.Length > 0);
        targetImage.Enabled = false;
        if (_path.Length > 0)
            SpriteLoaderHelper.LoadAsyncSprite(_path, OnSpriteLoaded);
    }

    public void UnloadDiapoSprite()
    {
        if (_path.Length > 0)
            SpriteLoaderHelper.ReleaseSprite(_path, callback: OnSpriteLoaded);
        if (_targetImage != null)
            _targetImage.Sprite = null;
        _targetImage = null;
        _path = "";
    }

    private void OnSpriteLoaded(Sprite sprite)
    {
        if (_targetImage != null)
        {
            _targetImage.Sprite = sprite;
            _targetImage.Enabled = true;
        }
    }
}

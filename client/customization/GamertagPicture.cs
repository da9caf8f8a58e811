using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Kivo.Customization;

/// <summary>A banner or badge next to a driver's name. Loaded once, on first access.</summary>
/// <param name="find">Finds the description by id.</param>
internal sealed class GamertagPicture(Func<int, KivoGamertagDescription?> find)
{
    private const int None = -1;

    private int _uid = None;
    private bool _isRequested;
    private Sprite? _sprite;

    public int UID
    {
        get => _uid;
        set
        {
            if (value == _uid)
                return;
            _uid = value;
            _isRequested = false;
            _sprite = null;
        }
    }

    /// <summary>The loaded image, or null until it has been loaded.</summary>
    public Sprite? Sprite
    {
        get
        {
            if (!_isRequested)
                Load(_uid);
            return _sprite;
        }
    }

    private void Load(int uid)
    {
        _isRequested = true;
        if (uid == None || find(uid)?.IconPath.BundlePath is not { Length: > 0 } path)
            return;
        // Another image may have been selected while this one was loading.
        SpriteLoaderHelper.LoadAsyncSprite(path, sprite => _sprite = uid == _uid ? sprite : _sprite, PriorityLoad.Instant);
    }
}

using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Kivo.Customization;

/// <summary>A banner or a badge beside a driver's name. It is loaded when somebody first asks for it, and once.</summary>
/// <param name="find">Looks a number up.</param>
internal sealed class GamertagPicture(Func<int, KivoGamertagDescription?> find)
{
    private const int None = -1;

    private int _uid = None;
    private bool _isRequested;
    private Sprite? _sprite;

    public int UID
    {
        get => _uid;
        set => (_uid, _isRequested, _sprite) = value == _uid ? (_uid, _isRequested, _sprite) : (value, false, null);
    }

    /// <summary>None until it is loaded.</summary>
    public Sprite? Sprite
    {
        get
        {
            if (!_isRequested) Load(_uid);
            return _sprite;
        }
    }

    private void Load(int uid)
    {
        _isRequested = true;
        if (uid == None || find(uid)?.IconPath.BundlePath is not { Length: > 0 } path) return;
        // Another one may have been chosen meanwhile.
        SpriteLoaderHelper.LoadAsyncSprite(path, sprite => _sprite = uid == _uid ? sprite : _sprite, PriorityLoad.Instant);
    }
}

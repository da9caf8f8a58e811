/*
 * Looks up the images of new map content by file name and holds the cards that show them. The
 * database is authored data: three lists pair a dealer, a vehicle class or a zone with a file
 * name, and two defaults cover keys that have no entry. A card gets its path and texts in the
 * constructor, starts loading at once, and announces the finished sprite through an event. Whoever
 * owns a card ends its use with Delete, which lets go of the loader, the listeners and the sprite.
 */
using Vehicle;
using Zorvik.UI;

/// <summary>Images for the new content of a zone.</summary>
public sealed class MapNewStuffDatabase : DataAsset
{
    /// <summary>Prefix of the file names in the lists, but not of the default names.</summary>
    [Authored]
    internal string _bundlePath = "";

    [Authored]
    internal string _defaultCarDealerFileName = "";

    [Authored]
    internal string _defaultChampionshipFileName = "";

    [Authored]
    internal List<MapNewStuffCarDealerInfo> _carDealerList = [];

    [Authored]
    internal List<MapNewStuffChampionshipInfo> _championshipList = [];

    [Authored]
    internal List<MapNewStuffZoneInfo> _zoneList = [];

    /// <summary>
    /// With the prefix "a/" and an entry "b" the result is "a/b". A dealer without an entry gets
    /// the default name exactly as authored.
    /// </summary>
    public string GetCarDealerFileName(int carDealerId) =>
        _carDealerList.Find(info => info.CarDealerId == carDealerId) is { } found
            ? _bundlePath + found.FileName
            : _defaultCarDealerFileName;

    /// <summary>Returns the file name of the zone's image. Zones without an image use the image of the class.</summary>
    public string GetChampionshipFileName(Class vehicleClass, int zoneUniqueId)
    {
        // An entry with an empty name counts as having no image, so the lookup goes on to the
        // vehicle class.
        if (_zoneList.Find(info => info.ZoneUniqueID == zoneUniqueId) is { FileName.Length: > 0 } zone)
            return _bundlePath + zone.FileName;
        return _championshipList.Find(info => info.VehicleClass == vehicleClass) is { } found
            ? _bundlePath + found.FileName
            : _defaultChampionshipFileName;
    }
}

[Storable]
public sealed class MapNewStuffCarDealerInfo
{
    [Authored]
    internal int _carDealerId;

    [Authored]
    internal string _fileName = "";

    public int CarDealerId => _carDealerId;
    public string FileName => _fileName;
}

[Storable]
public sealed class MapNewStuffChampionshipInfo
{
    [Authored]
    internal Class _vehicleClass;

    [Authored]
    internal string _fileName = "";

    public Class VehicleClass => _vehicleClass;
    public string FileName => _fileName;
}

[Storable]
public sealed class MapNewStuffZoneInfo
{
    [Authored]
    internal int _zoneUniqueID = 1;

    [Authored]
    internal string _fileName = "";

    public int ZoneUniqueID
    {
        get => _zoneUniqueID;
        set => _zoneUniqueID = value;
    }

    public string FileName
    {
        get => _fileName;
        set => _fileName = value;
    }
}

/// <summary>A card in the menu for new content: two texts, and an image that is loaded later.</summary>
public sealed class MapNewStopItemInfos
{
    private BundledRessourceContainer<Texture>? _spriteLoader;
    private Listeners<Action<Sprite>> _spriteLoadedEvent;

    public MapNewStopItemInfos(string spritePath, string textTitle, string textBody)
    {
        TextTitle = textTitle;
        TextBody = textBody;
        if (spritePath.Length == 0)
            return;
        // Stored before loading starts, so Delete can reach the loader at any time afterwards.
        _spriteLoader = new BundledRessourceContainer<Texture>(spritePath, OnSpriteLoaded);
        _spriteLoader.LoadRessource();
    }

    /// <summary>
    /// Loading starts in the constructor, so the image may already be there when a listener is
    /// added. Read Sprite as well after subscribing.
    /// </summary>
    public event Action<Sprite> SpriteLoaded
    {
        add => _spriteLoadedEvent.Add(value);
        remove => _spriteLoadedEvent.Remove(value);
    }

    public Sprite? Sprite { get; private set; }
    public string TextTitle { get; }
    public string TextBody { get; }

    public void Delete()
    {
        _spriteLoader?.Delete();
        _spriteLoader = null;
        _spriteLoadedEvent = default;
        Sprite = null;
    }

    /// <summary>
    /// Sprite is set before the event, so listeners can read it from the card. If the conversion
    /// yields null, no event is raised.
    /// </summary>
    private void OnSpriteLoaded(Texture texture)
    {
        Sprite = UIHelpers.Texture2dToSprite(texture);
        if (Sprite is { } loaded)
            _spriteLoadedEvent.Alive?.Invoke(loaded);
    }
}

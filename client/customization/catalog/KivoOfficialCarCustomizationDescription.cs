using Zorvik.AsyncResources;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Customization;

/// <summary>What a sticker shows.</summary>
public enum StickerType
{
    Default = 0,
    ShortName = 1,
    Number = 2,
}

/// <summary>A rectangle of the car's texture, in its coordinates from 0 to 1.</summary>
public abstract class IStickerLocation : StoredRecord
{
    [DtdSerializeField] internal int _id;
    [DtdSerializeField] internal Vector2 _uvOrigin, _uvSize;

    public int Id => _id;
    public Vector2 UvOrigin => _uvOrigin;
    public Vector2 UvSize => _uvSize;
}

public sealed class BaseStickerLocationDescription : IStickerLocation;

/// <summary>The stickers of a team's car, which its drivers can't change.</summary>
public sealed class KivoOfficialCarCustomizationDescription : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID;
    [DtdSerializeField] internal string _workName = "Unnamed";

    /// <summary>The car that wears them.</summary>
    [DtdSerializeField] internal int _modelDescUID = -1;
    [DtdSerializeField] internal List<KivoOfficialCarStickerData> _stickersData = [];

    public int UniqueID => _uniqueID;
    public int ModelDescUID => _modelDescUID;
    public List<KivoOfficialCarStickerData> StickersData => _stickersData;
}

/// <summary>A sticker and all places where the car has it.</summary>
public sealed class KivoOfficialCarStickerData : StoredRecord
{
    [DtdSerializeField] internal int _stickerId;
    [DtdSerializeField] internal StickerType _stickerType = StickerType.Number;

    /// <summary>Of a number its digits follow the path.</summary>
    [DtdSerializeField] internal ResourcePath _resourcePath = new();
    [DtdSerializeField] internal List<KivoOfficialCarStickerLocationData> _stickerLocations = [];

    public int StickerId => _stickerId;
    public StickerType StickerType => _stickerType;
    public ResourcePath ResourcePath => _resourcePath;
    public List<KivoOfficialCarStickerLocationData> StickerLocations => _stickerLocations;
}

public sealed class KivoOfficialCarStickerLocationData : StoredRecord
{
    [DtdSerializeField] internal BaseStickerLocationDescription _stickerLocationDesc = new();

    /// <summary>The part of the sticker's own picture that is shown there.</summary>
    [DtdSerializeField] internal Vector2 _stickerUvOrigin, _stickerUvSize;

    public BaseStickerLocationDescription StickerLocationDesc => _stickerLocationDesc;
    public Vector2 StickerUvOrigin => _stickerUvOrigin;
    public Vector2 StickerUvSize => _stickerUvSize;
}

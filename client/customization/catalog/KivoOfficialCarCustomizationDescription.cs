using Zorvik.AsyncResources;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>The stickers of a team's car. Drivers can't change them.</summary>
public sealed class KivoOfficialCarCustomizationDescription(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal string _workName = "Unnamed";

    /// <summary>Id of the car.</summary>
    [DtdSerializeField]
    internal int _modelDescUID = -1;

    [DtdSerializeField]
    internal List<KivoOfficialCarStickerData> _stickersData = [];

    public KivoOfficialCarCustomizationDescription()
        : this(0) { }

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;

    /// <summary>The id and the working name, for logs and tools.</summary>
    public string Name => $"({_uniqueID}) - {_workName}";
    public int ModelDescUID => _modelDescUID;
    public List<KivoOfficialCarStickerData> StickersData => _stickersData;
}

/// <summary>A sticker and all its locations on the car.</summary>
public sealed class KivoOfficialCarStickerData : StoredRecord
{
    [DtdSerializeField]
    internal int _stickerId;

    [DtdSerializeField]
    internal string _workName = "Unnamed";

    [DtdSerializeField]
    internal StickerType _stickerType = StickerType.Number;

    /// <summary>Path of the image. If the sticker shows the driver's number, the number is appended to this path.</summary>
    [DtdSerializeField]
    internal ResourcePath _resourcePath = new();

    [DtdSerializeField]
    internal List<KivoOfficialCarStickerLocationData> _stickerLocations = [];

    public int StickerId => _stickerId;
    public string WorkName => _workName;
    public StickerType StickerType => _stickerType;
    public ResourcePath ResourcePath => _resourcePath;
    public List<KivoOfficialCarStickerLocationData> StickerLocations => _stickerLocations;
}

public sealed class KivoOfficialCarStickerLocationData : StoredRecord
{
    [DtdSerializeField]
    internal BaseStickerLocationDescription _stickerLocationDesc = new();

    // The part of the image that is shown at this location.
    [DtdSerializeField]
    internal Vector2 _stickerUvOrigin;

    [DtdSerializeField]
    internal Vector2 _stickerUvSize;

    [DtdSerializeField]
    internal bool _overrideStickerUVSizeToZero;

    public BaseStickerLocationDescription StickerLocationDesc => _stickerLocationDesc;
    public Vector2 StickerUvOrigin => _stickerUvOrigin;
    public Vector2 StickerUvSize => _overrideStickerUVSizeToZero ? Vector2.Zero : _stickerUvSize;

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_overrideStickerUVSizeToZero));
}

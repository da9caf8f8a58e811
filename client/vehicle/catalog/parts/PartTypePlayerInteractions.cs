/*
 * Holds the settings for how a part type is named and offered to the player, their older format,
 * and a separate record for icons. PartType takes the name key and the progression from
 * PartTypePlayerInteractions, and builds that record from a PartTypeUISettings when it loads older
 * data. Both records compare their contents value by value. PartTypeUIData refers to its part type
 * only by id.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>How the player obtains the parts of a type.</summary>
public enum PartTypePartsProgression
{
    /// <summary>
    /// PartType.PartsProgression returns this for a type without player interactions. A new
    /// PartTypePlayerInteractions starts with Linear instead.
    /// </summary>
    None = 0,
    Linear = 1,

    /// <summary>The player can choose freely, because the parts only change the look.</summary>
    Open = 2,
}

/// <summary>The name of a part type, and how the player obtains its parts. The hotspot and the positions are stored; nothing reads them.</summary>
public sealed class PartTypePlayerInteractions : StoredRecord
{
    /// <summary>
    /// The initial key here and in PartType. It is looked up like any other key, so without a text
    /// for it PartType.GetLocalizedName returns the type's name.
    /// </summary>
    internal const string NoKey = "PARTS_XXX";

    [DtdSerializeField]
    internal string _localizedNameKey = NoKey;

    [DtdSerializeField]
    internal PartTypePartsProgression _partsProgression = PartTypePartsProgression.Linear;

    [DtdSerializeField]
    internal string _hotspotName = "";

    [DtdSerializeField]
    internal Vector3 _uiPositionOffset;

    [DtdSerializeField]
    internal Vector3 _cameraLocalPosition;

    [DtdSerializeField]
    internal Vector3 _cameraLocalTargetPosition;

    public string LocalizedNameKey
    {
        get => _localizedNameKey;
        set => _localizedNameKey = value;
    }

    public PartTypePartsProgression PartsProgression
    {
        get => _partsProgression;
        set => _partsProgression = value;
    }

    public string HotspotName
    {
        get => _hotspotName;
        set => _hotspotName = value;
    }

    public Vector3 UiPositionOffset
    {
        get => _uiPositionOffset;
        set => _uiPositionOffset = value;
    }

    public Vector3 CameraLocalPosition
    {
        get => _cameraLocalPosition;
        set => _cameraLocalPosition = value;
    }

    public Vector3 CameraLocalTargetPosition
    {
        get => _cameraLocalTargetPosition;
        set => _cameraLocalTargetPosition = value;
    }

    /// <summary>
    /// The fields are listed by hand. A new field has to be added here too, or records that differ
    /// only in that field count as the same. A record of another class never matches.
    /// </summary>
    protected override bool HasSameContent(StoredRecord other) =>
        other is PartTypePlayerInteractions own
        && (_localizedNameKey, _partsProgression, _hotspotName) == (own._localizedNameKey, own._partsProgression, own._hotspotName)
        && _uiPositionOffset == own._uiPositionOffset
        && _cameraLocalPosition == own._cameraLocalPosition
        && _cameraLocalTargetPosition == own._cameraLocalTargetPosition;
}

/// <summary>Older format of <see cref="PartTypePlayerInteractions"/>.</summary>
public sealed class PartTypeUISettings : StoredRecord
{
    [DtdSerializeField]
    internal string _hotspotName = "";

    /// <summary>
    /// Any offset other than zero makes PartType.MigrateUISettings create the new record, even if
    /// the name key and the hotspot name are empty.
    /// </summary>
    [DtdSerializeField]
    internal Vector3 _uiPositionOffset;

    [DtdSerializeField]
    internal Vector3 _cameraLocalPosition;

    [DtdSerializeField]
    internal Vector3 _cameraLocalTargetPosition;

    public string HotspotName
    {
        get => _hotspotName;
        set => _hotspotName = value;
    }

    public Vector3 UiPositionOffset
    {
        get => _uiPositionOffset;
        set => _uiPositionOffset = value;
    }

    public Vector3 CameraLocalPosition
    {
        get => _cameraLocalPosition;
        set => _cameraLocalPosition = value;
    }

    public Vector3 CameraLocalTargetPosition
    {
        get => _cameraLocalTargetPosition;
        set => _cameraLocalTargetPosition = value;
    }

    /// <summary>
    /// The name key and the progression are missing here because the older format keeps them in
    /// PartType itself. MigrateUISettings joins them with these four values.
    /// </summary>
    protected override bool HasSameContent(StoredRecord other) =>
        other is PartTypeUISettings own
        && _hotspotName == own._hotspotName
        && _uiPositionOffset == own._uiPositionOffset
        && _cameraLocalPosition == own._cameraLocalPosition
        && _cameraLocalTargetPosition == own._cameraLocalTargetPosition;
}

/// <summary>Icon of a part type. Stored in a data asset, not in the catalog.</summary>
[Storable]
public sealed class PartTypeUIData
{
    [Authored]
    internal int _typeUID = int.MaxValue;

    [Authored(isOptional: false)]
    internal Sprite? _infoPanelIcon; // Stored; nothing reads it.

    public PartTypeUIData(int typeUID) => _typeUID = typeUID;

    /// <summary>
    /// Private, so that other classes have to supply a type id. An instance made this way keeps
    /// int.MaxValue as its id until the field is filled.
    /// </summary>
    private PartTypeUIData() { }

    public int TypeUID
    {
        get => _typeUID;
        set => _typeUID = value;
    }

    public Sprite? InfoPanelIcon
    {
        get => _infoPanelIcon;
        set => _infoPanelIcon = value;
    }
}

/*
 * Holds a helmet's id, name, asset paths and the two flags that decide its kind. The attributes
 * mark the fields for serialization; the properties expose them, with setters for the paths and
 * flags but not for the id or name. Seasons use the copy methods to duplicate their helmets.
 */
using Zorvik.Catalogs;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>A helmet: an official one of a team's driver, a reward, or a default one that all players have.</summary>
public sealed class KivoHelmet(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField, ComparedIfSet]
    internal LocalizedString? _localizedName;

    [DtdSerializeField]
    internal string? _spritePath;

    [DtdSerializeField]
    internal string _texturePath = "";

    [DtdSerializeField]
    internal bool _isOfficial;

    [DtdSerializeField]
    internal bool _isReward;

    [DtdSerializeField]
    internal string _meshBundlePath = "";

    public int UniqueID => _uniqueID;
    /// <summary>
    /// A helmet without a name gives an empty string, so callers needn't check for null.
    /// </summary>
    public string LocalizedName => _localizedName?.Text ?? "";
    public string? SpritePath
    {
        get => _spritePath;
        set => _spritePath = value;
    }

    public string TexturePath
    {
        get => _texturePath;
        set => _texturePath = value;
    }

    public bool IsOfficial
    {
        get => _isOfficial;
        set => _isOfficial = value;
    }

    public bool IsReward
    {
        get => _isReward;
        set => _isReward = value;
    }

    /// <summary>The content bundle with its mesh.</summary>
    public string MeshBundlePath
    {
        get => _meshBundlePath;
        set => _meshBundlePath = value;
    }

    /// <summary>
    /// Derived from the flags, not stored: a new helmet has both false and so counts as default
    /// until either is set.
    /// </summary>
    public bool IsDefault => !_isOfficial && !_isReward;

    public KivoHelmet Copy() => (KivoHelmet)MemberwiseClone();

    public KivoHelmet Copy(int uniqueID)
    {
        KivoHelmet copy = Copy();
        // Changes the id on the copy only; a caller that stores the copy by id must use this same
        // id as its key.
        copy._uniqueID = uniqueID;
        return copy;
    }

    /// <summary>Returns whether two helmets are equal. A helmet with a missing path only equals itself.</summary>
    protected override bool HasSameContent(StoredRecord other)
    {
        // Must come before the path check, or a helmet with a missing path wouldn't even equal
        // itself.
        if (ReferenceEquals(this, other))
            return true;
        // `_spritePath` starts as null, so until it is set, a helmet differs from its own copy.
        if (_spritePath is not null && _texturePath is not null && _meshBundlePath is not null)
            return base.HasSameContent(other);
        Logger.LogWarning(nameof(KivoHelmet), $"One of the paths in the helmet was null (UID = {_uniqueID})");
        return false;
    }
}

using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>A team of a season, with the two cars that it races and the car that players can buy.</summary>
public sealed class KivoTeam : StoredRecord, IUnique
{
    private const int None = -1;

    private static readonly CultureInfo _englishCulture = CultureInfo.GetCultureInfo("en-US");

    [DtdSerializeField]
    internal int _uniqueID = None;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal string _shortName = "";

    [DtdSerializeField]
    internal string _carModel = "";

    [DtdSerializeField]
    internal string _logoPath = "";

    [DtdSerializeField]
    internal string _squareLogoPath = ""; // Stored; nothing reads it.

    [DtdSerializeField]
    internal string _carTopDownViewPath = "";

    [DtdSerializeField]
    internal Color _mainColor = Color.Magenta;

    [DtdSerializeField]
    internal int _firstCarModelDescriptionUID = None;

    [DtdSerializeField]
    internal int _secondCarModelDescriptionUID = None;

    [DtdSerializeField]
    internal int _purchasableCarModelDescriptionUID = None;

    [DtdSerializeField]
    internal int _startGridTier;

    [DtdSerializeField]
    internal bool _isGenericTeam;

    public KivoTeam() { }

    public KivoTeam(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;
    public string Name => _name;
    public string NameUpper => _name.ToUpper(_englishCulture);
    public string ShortName => _shortName;
    public string CarModel => _carModel;
    public string LogoPath => _logoPath;
    public string SquareLogoPath => _squareLogoPath;
    public string CarTopDownViewPath => _carTopDownViewPath;
    public Color MainColor => _mainColor;
    public int FirstCarModelDescriptionUID => _firstCarModelDescriptionUID;
    public int SecondCarModelDescriptionUID => _secondCarModelDescriptionUID;

    /// <summary>The player's version of the car.</summary>
    public int PurchasableCarModelDescriptionUID => _purchasableCarModelDescriptionUID;

    /// <summary>Teams of tier 0 start in front, those of tier 2 at the back.</summary>
    public int StartGridTier => _startGridTier;

    /// <summary>Whether this is the generic team. It isn't part of the series; players start with its car.</summary>
    public bool IsGenericTeam => _isGenericTeam;

    public KivoTeam Copy() => (KivoTeam)MemberwiseClone();

    public KivoTeam Copy(int uniqueID)
    {
        KivoTeam copy = Copy();
        copy._uniqueID = uniqueID;
        return copy;
    }
}

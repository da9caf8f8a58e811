using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.VIPSettings;

/// <summary>Whether the club for paying players is available.</summary>
public sealed class KivoVIPSettingsDescription : StoredRecord
{
    [DtdSerializeField]
    internal bool _isVIPEnabled;

    public bool IsVIPEnabled => _isVIPEnabled;
}

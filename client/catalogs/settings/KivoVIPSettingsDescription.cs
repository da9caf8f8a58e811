using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.VIPSettings;

/// <summary>Whether the club for paying players is open.</summary>
public sealed class KivoVIPSettingsDescription : StoredRecord
{
    [DtdSerializeField] internal bool _isVIPEnabled;

    public bool IsVIPEnabled => _isVIPEnabled;
}

using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.VIPSettings;

/// <summary>Settings of the club for paying players, which only contain whether it is available.</summary>
public sealed class KivoVIPSettingsDescription : StoredRecord
{
    [DtdSerializeField] internal bool _isVIPEnabled;

    public bool IsVIPEnabled => _isVIPEnabled;
}

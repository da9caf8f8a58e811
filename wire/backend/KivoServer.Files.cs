namespace Zorvik.Kivo.Network;

// Names for game data and its tools.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Game-data files.</summary>
        public static class NFIs
        {
            public static readonly Parameter FileName = Key(), ShortCode = Key(), Version = Key(), Category = Key(), Deleted = Key(),
                UploadUserName = Key(), UploadDate = Key(), UIDs = new("uids"), Names = Key(), Versions = Key(), Categories = Key(),
                DeletedArray = Key(), CollectionName = new("nfisCollection");
        }

        /// <summary>Administration tools.</summary>
        public static class AdminTools
        {
            public static readonly Parameter VehicleModels = Key(), Colors = Key(), Username = new("userName"),
                CollectionsName = new("adminToolsCollections"), ConfigurationName = new("adminToolsConfiguration");
        }
    }
}

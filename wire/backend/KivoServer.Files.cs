/*
 * Supplies names for the records that describe game-data files and for the administration tools,
 * in two nested classes that share no state and do nothing beyond building each Parameter once.
 */
namespace Zorvik.Kivo.Network;

// Names for game data and its tools.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Game-data files.</summary>
        public static class NFIs
        {
            public static readonly Parameter FileName = Key();
            public static readonly Parameter ShortCode = Key();
            public static readonly Parameter Version = Key();
            public static readonly Parameter Category = Key();
            public static readonly Parameter Deleted = Key();
            public static readonly Parameter UploadUserName = Key();
            public static readonly Parameter UploadDate = Key();
            /// <summary>
            /// The text is entirely lower-case, so lowering just the first letter of the field,
            /// which gives "uIDs", would not match it.
            /// </summary>
            public static readonly Parameter UIDs = new("uids");
            public static readonly Parameter Names = Key();
            public static readonly Parameter Versions = Key();
            public static readonly Parameter Categories = Key();
            public static readonly Parameter DeletedArray = Key();
            public static readonly Parameter CollectionName = new("nfisCollection");
        }

        /// <summary>Administration tools.</summary>
        public static class AdminTools
        {
            public static readonly Parameter VehicleModels = Key();
            public static readonly Parameter Colors = Key();
            /// <summary>
            /// The text has a capital N, "userName", although the field is spelled Username.
            /// </summary>
            public static readonly Parameter Username = new("userName");
            /// <summary>
            /// Plural in both field and text, unlike CollectionName in NFIs, so code written for
            /// one does not fit the other by name.
            /// </summary>
            public static readonly Parameter CollectionsName = new("adminToolsCollections");
            public static readonly Parameter ConfigurationName = new("adminToolsConfiguration");
        }
    }
}

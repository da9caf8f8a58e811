using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Information about the machine.</summary>
public static class Device
{
    private const string FolderName = "kivo-racing";
    private const long Megabyte = 1024 * 1024;

    private static string? _uniqueId;

    public static Platform Platform { get; internal set; } =
        OperatingSystem.IsWindows() ? Platform.WindowsPlayer
        : OperatingSystem.IsMacOS() ? Platform.OSXPlayer
        : Platform.LinuxPlayer;

    /// <summary>Name and version of the operating system.</summary>
    public static string PlatformName { get; } = $"{SystemName} {Environment.OSVersion.Version}";

    /// <summary>Manufacturer and model of the machine; never empty.</summary>
    public static string Model { get; } = FindModel();

    /// <summary>Identifies this installation. Stored beside the player's files, and kept when the preferences are deleted.</summary>
    public static string UniqueId => _uniqueId ??= LoadUniqueId();

    /// <summary>English name of the system's language. Chinese is "ChineseSimplified" or "ChineseTraditional".</summary>
    public static string Language { get; internal set; } = LanguageOf(CultureInfo.InstalledUICulture);

    /// <summary>Two-letter code of the system's country; empty if none is set.</summary>
    public static string Region { get; internal set; } = RegionOf(CultureInfo.InstalledUICulture);

    /// <summary>The processor's name, or its architecture if the name is unknown.</summary>
    public static string ProcessorName { get; } =
        ReadProcessorFact("model name", "ProcessorNameString") is { Length: > 0 } name ? name : $"{RuntimeInformation.ProcessArchitecture}";
    public static int ProcessorCount { get; internal set; } = Environment.ProcessorCount;

    /// <summary>The processor's clock rate; 0 if unknown.</summary>
    public static int ProcessorMegahertz { get; internal set; } = FindProcessorSpeed();
    public static int MemoryMegabytes { get; internal set; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte);

    /// <summary>Free space on the disk with the game's data; 0 if unknown.</summary>
    public static int FreeDiskMegabytes
    {
        get
        {
            try
            {
                return (int)Math.Min(int.MaxValue, new DriveInfo(Path.GetFullPath(PersistentFolder)).AvailableFreeSpace / Megabyte);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return 0;
            }
        }
    }

    /// <summary>The type of network connection; None until the first query has finished.</summary>
    public static NetworkReach NetworkReach => NetworkWatch.Reach;

    /// <summary>The folder for the data that the game writes.</summary>
    public static string PersistentFolder => GameLoop.Options.DataFolder ?? Path.Combine(UsersFolder, FolderName);

    /// <summary>The folder of the content that ships with the game. Read-only.</summary>
    public static string ReadOnlyFolder => GameLoop.Options.ContentFolder ?? Path.Combine(AppContext.BaseDirectory, "content");

    public static string ProductName => GameLoop.Options.Title;

    /// <summary>The engine's version. Gamepad profiles need at least 3.0.0.</summary>
    public const string EngineVersion = "5.0.0";

    public static bool IsDebugBuild { get; internal set; } =
#if DEBUG
        true;
#else
        false;
#endif

    /// <summary>Opens a link from game data. Returns false if the link isn't a web page or can't be opened.</summary>
    public static bool OpenPage(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? page) && page.Scheme is ("https" or "http") && OpenLink(address);

    /// <summary>Opens a web page or a new mail in the player's default program. Returns false if this isn't possible.</summary>
    public static bool OpenLink(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? link) || link.Scheme is not ("https" or "http" or "mailto"))
        {
            Log.Warning($"Device only opens web pages and mails, not \"{address}\"");
            return false;
        }
        if (LinkOpened is { } listener)
        {
            listener(link.AbsoluteUri);
            return true;
        }
        if (!GameLoop.Options.HasWindow)
            return false;
        try
        {
            Process.Start(new ProcessStartInfo(link.AbsoluteUri) { UseShellExecute = true })?.Dispose();
            return true;
        }
        catch (Win32Exception error)
        {
            Log.Warning($"Device can't open {address}: {error.Message}", error);
            return false;
        }
    }

    /// <summary>If set, receives the links instead of the player's default program.</summary>
    internal static Action<string>? LinkOpened { get; set; }

    private static string SystemName =>
        OperatingSystem.IsWindows() ? "Windows"
        : OperatingSystem.IsMacOS() ? "OS X"
        : "Linux";

    private static string UsersFolder =>
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);

    internal static void Close()
    {
        Preferences.Close();
        KeyStore.Close();
        _uniqueId = null;
        LinkOpened = null;
    }

    internal static string LanguageOf(CultureInfo culture)
    {
        while (!culture.IsNeutralCulture && culture.Parent != CultureInfo.InvariantCulture)
            culture = culture.Parent;
        return culture.Name switch
        {
            "" => "English",
            "zh-Hans" => "ChineseSimplified",
            "zh-Hant" => "ChineseTraditional",
            _ => culture.EnglishName,
        };
    }

    internal static string RegionOf(CultureInfo culture)
    {
        if (culture.IsNeutralCulture || culture.Equals(CultureInfo.InvariantCulture))
            return "";
        string name = new RegionInfo(culture.Name).TwoLetterISORegionName;
        return name.Length == 2 ? name : "";
    }

    private static string LoadUniqueId()
    {
        string path = Path.Combine(PersistentFolder, "installation.id");
        try
        {
            if (File.Exists(path) && Guid.TryParse(File.ReadAllText(path), out Guid storedId))
                return storedId.ToString("N");
            string id = Guid.NewGuid().ToString("N");
            SafeFile.Write(path, System.Text.Encoding.ASCII.GetBytes(id));
            return id;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Device can't store its id: {error.Message}", error);
            return Guid.NewGuid().ToString("N");
        }
    }

    private static int FindProcessorSpeed()
    {
        const string fastest = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";
        try
        {
            if (File.Exists(fastest) && int.TryParse(File.ReadAllText(fastest), out int kilohertz))
                return kilohertz / 1000;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return 0;
        }
        return float.TryParse(ReadProcessorFact("cpu MHz", "~MHz"), CultureInfo.InvariantCulture, out float speed) ? (int)speed : 0;
    }

    /// <summary>Returns an entry about the first processor; empty if the system doesn't provide it.</summary>
    private static string ReadProcessorFact(string name, string registryName)
    {
        const string facts = "/proc/cpuinfo";
        try
        {
            if (OperatingSystem.IsWindows())
                return $"{Microsoft.Win32.Registry.GetValue(@"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\CentralProcessor\0", registryName, null)}".Trim();
            string? line = File.Exists(facts)
                ? File.ReadLines(facts).FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal))
                : null;
            return line is null ? "" : line[(line.IndexOf(':') + 1)..].Trim();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or System.Security.SecurityException)
        {
            return "";
        }
    }

    private static string FindModel()
    {
        const string facts = "/sys/devices/virtual/dmi/id/";
        string model = $"{Read("sys_vendor")} {Read("product_name")}".Trim();
        return model.Length > 0 ? model
            : OperatingSystem.IsMacOS() ? "Mac"
            : "PC";

        static string Read(string fact)
        {
            try
            {
                string text = File.Exists(facts + fact) ? File.ReadAllText(facts + fact).Trim() : "";
                return text.Contains("O.E.M", StringComparison.OrdinalIgnoreCase) || text.StartsWith("System ", StringComparison.Ordinal)
                    ? ""
                    : text;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return "";
            }
        }
    }
}

namespace AutoLevel;

/// <summary>Reports the expected and the actual result of each race to analytics. The data helps to tune the rivals' pace.</summary>
public sealed partial class AIAutoLevelLogger : TrueSingleton<AIAutoLevelLogger>
{
    public static readonly string FOLDER_NAME = "DataAnalysis";
    public static readonly string FILE_BASE_NAME = "AutoLevelData-";
    public static readonly string FILE_EXT = ".csv";
    public static readonly string SEPARATOR = ";";

    private string _filePath = "";

    public AIAutoLevelLogger() => LoadDataFile(GenerateFileName());

    /// <summary>Path of a CSV file for race data. Nothing is written to the file.</summary>
    public string FilePath => _filePath;

    public static string GenerateFileName() => $"{FILE_BASE_NAME}{GameManager.TryGetInstance?.PlayerProfile?.ServerUID}{FILE_EXT}";

    public void LoadDataFile(string fileName)
    {
        _filePath = FileManager.GetPersistentDataFilePath(FOLDER_NAME, fileName);
        FileUtils.CreateDirectory(Path.GetDirectoryName(_filePath)!);
    }

    public void WriteNewEntry(Data data) => data.SendDataToAnalytics();
}

/// <summary>Lists the files created on this device: ghosts and log files.</summary>
public sealed class VolatileFilesMap : IFilesMap
{
    public const string FilesMapName = "VolatileFilesMap";

    public static VolatileFilesMap CreateInstance() => Create<VolatileFilesMap>();

    public override bool _HandleCategory(IFileCategory category) => category is IFileCategory.CarGhost or IFileCategory.LogFile;

    public override void Clear(bool deleteFiles)
    {
        if (deleteFiles)
        {
            // Copy the names, as each deletion shortens the list.
            foreach (string name in _files.ConvertAll(static file => file.Name))
                FileManager.Instance.Local.TryDeleteLocalFile(name);
        }
        string folder = FileManager.GetPersistentDataFilePath(FileManager.FilesFolder, "");
        try
        {
            if (FileUtils.IsDirectoryPresent(folder))
                FileUtils.ClearEmptyDirectories(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning(nameof(VolatileFilesMap), $"Empty folders can't be deleted : {error.Message}", error);
        }
        base.Clear(deleteFiles);
    }

    public override bool IsVolatile() => true;
}

using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Fetches files by their names. The server sends them in the same order.</summary>
public class QuorFilesDownloadRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Long)
{
    public override int MostReplyBytes => ReplySizes.GameData;
    public IFile[] Files { get; private set; } = [];

    /// <summary>The files that have come; the others are as they were.</summary>
    public List<IFile> FilledFiles { get; } = [];

    public bool Perform(IFile[] files)
    {
        Files = files;
        SetParameter(QuorServer.Parameters.Files.Value,
            new JSONArray(files.Select(file => new JSONClass { [QuorServer.Parameters.FileName.Value] = file.Name })));
        return Perform(ClientRoot, QuorServer.EndPoints.FileDownloadEndPoint, QuorServer.Actions.FileDownloadAction);
    }

    protected override bool Read(HttpResponse response)
    {
        if (response is not { IsMultiPart: true, MultiPartParser.HttpParts: { } parts }) return false;
        for (int i = 0; i < Math.Min(parts.Count, Files.Length); i++)
            if (TryFill(Files[i], parts[i])) FilledFiles.Add(Files[i]);
        return FilledFiles.Count == Files.Length;
    }

    private bool TryFill(IFile file, HttpPart part)
    {
        if (part.Filename != file.Name)
        {
            Logger.LogWarning(GetType().Name, $"File : {part.Filename} is not the one required ({file.Name})");
            return false;
        }
        int category = 0;
        if (!int.TryParse(part.FileUniqueID, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uniqueId)
            || (part.FileCategoryID.Length > 0
                && !int.TryParse(part.FileCategoryID, NumberStyles.Integer, CultureInfo.InvariantCulture, out category))) return false;
        (file.Version, file.Category, file.UniqueId) = (part.Fileversion, (IFileCategory)category, uniqueId);
        file.BytesContent = part.FileContent;
        return true;
    }
}

/// <summary>Fetches one file. Whatever comes beside it is a fault.</summary>
public sealed class QuorFileDownloadRestRequest : QuorFilesDownloadRestRequest
{
    protected override bool Read(HttpResponse response) => response.MultiPartParser?.HttpParts.Count == 1 && base.Read(response);
}

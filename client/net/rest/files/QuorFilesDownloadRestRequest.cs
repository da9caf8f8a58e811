using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Fetches files by their names. The server sends them in the same order.</summary>
public class QuorFilesDownloadRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Long)
{
    private IFile[]? _files;

    public override int MaxResponseBytes => MaxResponseSizes.GameData;
    public IFile[] Files => _files ?? [];
    public bool UnloadFromMemoryAfterDownload { get; set; }

    /// <summary>The files that have arrived. The others are unchanged.</summary>
    public List<IFile> FilledFiles { get; } = [];

    public void AttachFilesToDownload(IFile[] files) => _files = files;

    public override bool Perform()
    {
        if (!HasFile(_files, "download"))
            return false;
        SetParameter(
            QuorServer.Parameters.Files.Value,
            new JSONArray(Files.Select(file => new JSONClass { [QuorServer.Parameters.FileName.Value] = file.Name }))
        );
        return Perform(ClientRoot, QuorServer.EndPoints.FileDownloadEndPoint, QuorServer.Actions.FileDownloadAction);
    }

    protected override bool Read(HttpResponse response)
    {
        if (response is not { IsMultiPart: true, MultiPartParser.HttpParts: { } parts })
            return false;
        for (int i = 0; i < Math.Min(parts.Count, Files.Length); i++)
            if (TryFill(Files[i], parts[i]))
                FilledFiles.Add(Files[i]);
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
        if (
            !int.TryParse(part.FileUniqueID, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uniqueId)
            || (
                part.FileCategoryID.Length > 0
                && !int.TryParse(part.FileCategoryID, NumberStyles.Integer, CultureInfo.InvariantCulture, out category)
            )
        )
            return false;
        file.Version = part.Fileversion;
        file.Category = (IFileCategory)category;
        file.UniqueId = uniqueId;
        file.BytesContent = part.FileContent;
        return true;
    }
}

/// <summary>Fetches one file. Additional parts in the response are an error.</summary>
public sealed class QuorFileDownloadRestRequest : QuorFilesDownloadRestRequest
{
    public void AttachFileToDownload(IFile file) => AttachFilesToDownload([file]);

    protected override bool Read(HttpResponse response) => response.MultiPartParser?.HttpParts.Count == 1 && base.Read(response);
}

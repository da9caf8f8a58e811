using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Uploads a file, and sets its new version from the response.</summary>
public sealed class QuorFileUploaderRestRequest() : QuorServiceRestRequest(ReadState.Write, Security.None, HttpTimeOut.Long)
{
    private IFile? _fileToUpload;

    /// <summary>After the upload, the version of the server's whole set of files.</summary>
    public int DatabaseVersion { get; private set; }

    public IFile? FileToUpload => _fileToUpload;
    public bool UnloadFromMemoryAfterUpload { get; set; }

    public void AttachFileToUpload(IFile file) => _fileToUpload = file;

    public bool Perform(bool updateVersionNumber)
    {
        if (!HasFile(_fileToUpload, "upload"))
            return false;
        IFile file = _fileToUpload;
        string uniqueId = file.UniqueId.ToString(CultureInfo.InvariantCulture);
        AddUpload(this, file.Name, file.Category, uniqueId, updateVersionNumber, file.BytesContent ?? []);
        return Perform(ClientRoot, QuorServer.EndPoints.FileUploadEndPoint, QuorServer.Actions.FileUploadAction);
    }

    /// <summary>Adds the form fields for uploading a file.</summary>
    internal static void AddUpload(
        HttpRequest request,
        string name,
        IFileCategory category,
        string uniqueId,
        bool updateVersionNumber,
        byte[] content
    )
    {
        request.AddField(QuorServer.Parameters.FileName.Value, name);
        request.AddField(QuorServer.Parameters.FileCategory.Value, ((int)category).ToString(CultureInfo.InvariantCulture));
        request.AddField(QuorServer.Parameters.FileUniqueID.Value, uniqueId);
        request.AddField(
            QuorServer.Parameters.UpdateVersionNumber.Value,
            (updateVersionNumber ? QuorServer.Parameters.UpdateVersionNumberYes : QuorServer.Parameters.UpdateVersionNumberNo).Value
        );
        request.AddBinaryData(QuorServer.Parameters.File.Value, content, name);
    }

    protected override bool Read(HttpResponse response)
    {
        JSONNode? reply = JSONNode.Parse(response.Content);
        if (
            reply?[QuorServer.Parameters.FileVersion.Value] is not { } version
            || reply[QuorServer.Parameters.FilesVersionID.Value] is not { } databaseVersion
        )
            return false;
        _fileToUpload!.Version = version.AsText;
        DatabaseVersion = databaseVersion.AsInt;
        return true;
    }
}

using Zorvik.Network;

namespace Network;

/// <summary>Fetches a file's content from a public address.</summary>
public sealed class QuorPublicFileDownloadRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Long)
{
    private IFile? _file;

    public override int MaxResponseBytes => MaxResponseSizes.GameData;
    public IFile? File => _file;
    public bool UnloadFromMemoryAfterDownload { get; set; }

    /// <summary>Whether the player is notified if the file doesn't exist.</summary>
    public bool RaiseErrorIfNotFound { get; set; } = true;

    protected override bool NeedsPrivateRoot => false;

    public void AttachFileToDownload(IFile file) => _file = file;

    public bool Perform(string publicLink) => HasFile(_file, "download") && Perform(publicLink, "");

    public override bool HasHttpError(HttpRequest request)
    {
        bool isMissing = request.Response.ErrorCode is (uint)HttpStatus.NotFound or (uint)HttpStatus.BadRequest;
        return (RaiseErrorIfNotFound || !isMissing) && base.HasHttpError(request);
    }

    protected override bool Read(HttpResponse response)
    {
        _file!.BytesContent = response.BytesContent;
        return true;
    }
}

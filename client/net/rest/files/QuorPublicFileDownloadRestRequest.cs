using Zorvik.Network;

namespace Network;

/// <summary>Fetches a file's content from an address that everybody may read.</summary>
public sealed class QuorPublicFileDownloadRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Long)
{
    public override int MostReplyBytes => ReplySizes.GameData;
    public IFile? File { get; private set; }

    /// <summary>Off: the player hears nothing of a file that isn't there.</summary>
    public bool RaiseErrorIfNotFound { get; set; } = true;

    protected override bool NeedsPrivateRoot => false;

    public bool Perform(IFile file, string publicLink)
    {
        File = file;
        return Perform(publicLink, "");
    }

    public override bool HasHttpError(HttpRequest request)
    {
        bool isMissing = request.Response.ErrorCode is (uint)HttpStatus.NotFound or (uint)HttpStatus.BadRequest;
        return (RaiseErrorIfNotFound || !isMissing) && base.HasHttpError(request);
    }

    protected override bool Read(HttpResponse response)
    {
        File!.BytesContent = response.BytesContent;
        return true;
    }
}

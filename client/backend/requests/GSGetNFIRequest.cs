using System.Collections;
using System.Globalization;
using Network;

namespace Zorvik.Network;

/// <summary>Requests the address of a game data file from the backend, and downloads it.</summary>
public sealed class GSGetNFIRequest : IGSRequest
{
    private readonly IFile _file;
    private readonly bool _unloadAfterward;
    private readonly bool _isFileCreation;
    private readonly FileProcessAsyncCallback? _callback;

    public GSGetNFIRequest(IFile file, bool unloadAfterward, bool isFileCreation, FileProcessAsyncCallback? callback)
    {
        _file = file;
        _unloadAfterward = unloadAfterward;
        _isFileCreation = isFileCreation;
        _callback = callback;
    }

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.NFIDownloadError);
        return true;
    }

    protected override void SendRequest() =>
        CustomSend(
            new JSONClass
            {
                [BackendProtocol.Kind] = BackendProtocol.Download,
                [BackendProtocol.ShortCode] = _file.UniqueId.ToString(CultureInfo.InvariantCulture),
            },
            response =>
            {
                if (response?[BackendProtocol.Url] is { } url)
                    RoutineManager.Start(DownloadNFIRoutine(url.AsText, response));
                else
                    Fail(response);
            }
        );

    protected override void OnSuccess(JSONNode response) => _callback?.Call(_file, true, _isFileCreation);

    protected override void OnFailure(JSONNode? response) => _callback?.Call(null, false, _isFileCreation);

    private IEnumerator DownloadNFIRoutine(string url, JSONNode response)
    {
        int tryNumber = TryNumber;
        WebTransfer? transfer = ServiceAddress.IsKnown(url) ? WebTransfer.Get(url, mostBytes: MaxResponseSizes.GameData) : null;
        if (transfer is not null)
            yield return transfer;
        if (!IsCurrentTry(tryNumber))
            yield break;
        if (transfer is not { Error.Length: 0 })
        {
            Logger.LogError(nameof(GSGetNFIRequest), $"Failed to download file bytes from URL ({url})\n{transfer?.Error}");
            Fail(response);
            yield break;
        }
        _file.BytesContent = transfer.Bytes;
        FileManager.Instance.Local.SaveLocalFile(_file, IFileDirtyStatus.Clean);
        if (_unloadAfterward)
            FileManager.Instance.TryUnloadFileFromLoadedCache(_file);
        Succeed(response);
    }
}

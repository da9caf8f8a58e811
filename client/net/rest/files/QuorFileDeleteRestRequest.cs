using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Deletes a file on the server.</summary>
public sealed class QuorFileDeleteRestRequest() : QuorServiceRestRequest(ReadState.Write, Security.None, HttpTimeOut.Long)
{
    private string _fileNameToDelete = "";
    private int _fileUniqueId;
    private IFileCategory _category;

    /// <summary>The version of the server's file set after the deletion; null if the response doesn't contain it.</summary>
    public int? DatabaseVersion { get; private set; }

    public void AttachFileToDelete(string fileNameToDelete, int fileUniqueId, IFileCategory category)
    {
        _fileNameToDelete = fileNameToDelete;
        _fileUniqueId = fileUniqueId;
        _category = category;
    }

    public override bool Perform()
    {
        if (!string.IsNullOrWhiteSpace(_fileNameToDelete))
        {
            SetParameter(
                new JSONClass
                {
                    [QuorServer.Parameters.UID.Value] = JSONNode.Text(_fileUniqueId),
                    [QuorServer.Parameters.FileCategory.Value] = ((int)_category).ToString(CultureInfo.InvariantCulture),
                    [QuorServer.Parameters.FileName.Value] = _fileNameToDelete,
                }
            );
        }
        return Perform(ClientRoot, QuorServer.EndPoints.FileDeleteEndPoint, QuorServer.Actions.FileDeleteAction);
    }

    protected override bool Read(HttpResponse response)
    {
        DatabaseVersion = JSONNode.Parse(response.Content)?[QuorServer.Parameters.FilesVersionID.Value]?.AsInt;
        return DatabaseVersion is not null || string.IsNullOrWhiteSpace(_fileNameToDelete);
    }
}

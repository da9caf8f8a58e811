using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Deletes a file on the server.</summary>
public sealed class QuorFileDeleteRestRequest() : QuorServiceRestRequest(ReadState.Write, Security.None, HttpTimeOut.Long)
{
    private string _fileNameToDelete = "";

    /// <summary>The server's version of all files without this one; none when it didn't tell.</summary>
    public int? DatabaseVersion { get; private set; }

    public bool Perform(string fileNameToDelete, int fileUniqueId, IFileCategory category)
    {
        _fileNameToDelete = fileNameToDelete;
        if (!string.IsNullOrWhiteSpace(fileNameToDelete))
        {
            SetParameter(new JSONClass
            {
                [QuorServer.Parameters.UID.Value] = JSONNode.Text(fileUniqueId),
                [QuorServer.Parameters.FileCategory.Value] = ((int)category).ToString(CultureInfo.InvariantCulture),
                [QuorServer.Parameters.FileName.Value] = fileNameToDelete,
            });
        }
        return Perform(ClientRoot, QuorServer.EndPoints.FileDeleteEndPoint, QuorServer.Actions.FileDeleteAction);
    }

    protected override bool Read(HttpResponse response)
    {
        DatabaseVersion = JSONNode.Parse(response.Content)?[QuorServer.Parameters.FilesVersionID.Value]?.AsInt;
        return DatabaseVersion is not null || string.IsNullOrWhiteSpace(_fileNameToDelete);
    }
}

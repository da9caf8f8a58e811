using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Requests the files that have changed since a given version of the server's file set.</summary>
public sealed class QuorGetFilesVersionRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Normal)
{
    private static readonly Server.Parameter[] _requiredKeys =
    [
        QuorServer.Parameters.UID,
        QuorServer.Parameters.FileCategory,
        QuorServer.Parameters.FileName,
        QuorServer.Parameters.Delete,
    ];

    private readonly List<UpdatedFile> _updatedFiles = [];
    private int _databaseVersion;
    private bool _hasUpdate;

    public List<UpdatedFile> UpdatedFiles => _updatedFiles;

    /// <summary>The version of the server's file set; 0 if there is no update.</summary>
    public int DatabaseVersion => _databaseVersion;
    public bool HasUpdate => _hasUpdate;

    public bool Perform(int filesVersionID)
    {
        AddField(QuorServer.Parameters.FilesVersionID.Value, filesVersionID.ToString(CultureInfo.InvariantCulture));
        return Perform(ClientRoot, QuorServer.EndPoints.GetFilesVersionEndPoint, QuorServer.Actions.FilesVersionAction);
    }

    protected override bool Read(HttpResponse response)
    {
        JSONNode? reply = JSONNode.Parse(response.Content);
        if (reply?[QuorServer.Parameters.FilesVersionID.Value] is not { } version)
            return true;
        _hasUpdate = true;
        _databaseVersion = version.AsInt;
        _updatedFiles.Clear();
        foreach (JSONNode? file in reply[QuorServer.Parameters.Files.Value].AsArray)
        {
            if (file is null || !Array.TrueForAll(_requiredKeys, parameter => file.HasKey(parameter.Value)))
            {
                Logger.LogError(GetType().Name, "Files version json is outdated, go to perforce and update your client!");
                return false;
            }
            _updatedFiles.Add(
                new UpdatedFile(
                    file[QuorServer.Parameters.FileName.Value].AsText,
                    file[QuorServer.Parameters.UID.Value].AsInt,
                    (IFileCategory)file[QuorServer.Parameters.FileCategory.Value].AsInt,
                    file[QuorServer.Parameters.Delete.Value].AsBool
                )
            );
        }
        return true;
    }
}

/// <summary>Asks the server to set the version of its file set, but doesn't send the version.</summary>
public sealed class QuorSetFilesVersionRestRequest() : QuorServiceRestRequest(ReadState.Write, Security.None, HttpTimeOut.Short)
{
    public int DatabaseVersion { get; private set; }

    public bool Perform(int filesVersionID)
    {
        DatabaseVersion = filesVersionID;
        return Perform(ClientRoot, QuorServer.EndPoints.SetFilesVersionEndPoint, QuorServer.Actions.SetFilesVersionAction);
    }
}

using Database;
using Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.NFIs;

namespace Zorvik.Network;

// The response to the sign-in also lists the game data files that have changed.
public sealed partial class GSAuthenticateRequest
{
    private readonly int _originDatabaseVersion = DatabaseManager.TryGetInstance?.Database.Version ?? 0;

    private void HandleUpdatableNFIs(JSONNode data)
    {
        if (FileManager.TryGetInstance is not { } files)
        {
            Logger.LogError(nameof(GSAuthenticateRequest), "No file manager instance found");
            return;
        }
        JSONNode?[] ids = List(Keys.UIDs);
        JSONNode?[] names = List(Keys.Names);
        JSONNode?[] versions = List(Keys.Versions);
        JSONNode?[] categories = List(Keys.Categories);
        JSONNode?[] deleted = List(Keys.DeletedArray);
        if (
            Array.Exists([names, versions, categories, deleted], list => list.Length != ids.Length)
            || data[Keys.UIDs.Value] is not JSONArray
        )
        {
            Logger.LogError(nameof(GSAuthenticateRequest), "Retrieved IDs list and versions list are either null or not the same length.");
            files.OnFilesVersionReceived(false, false, _originDatabaseVersion, null);
            return;
        }
        int version = versions.Select(static each => each.AsInt).Append(_originDatabaseVersion).Max();
        files.OnFilesVersionReceived(
            true,
            _originDatabaseVersion < version,
            version,
            [.. ids.Select((id, i) => new UpdatedFile(names[i].AsText, id.AsInt, (IFileCategory)categories[i].AsInt, deleted[i].AsBool))]
        );

        JSONNode?[] List(Server.Parameter key) => [.. data[key.Value].AsArray];
    }
}

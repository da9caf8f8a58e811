using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Actions = Zorvik.Network.QuorServer.Actions;
using EndPoints = Zorvik.Network.QuorServer.EndPoints;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Serves game data to all players. Only a server for developers accepts changes.</summary>
public sealed class GameFilesService(GameFiles files, bool takesChanges = false)
{
    private const string ContentPath = "/GameFiles";
    private const string IdsPath = "/ids";

    private const int MaxIds = 1000;

    /// <summary>Returns the address of a file's content.</summary>
    public static string AddressOf(int id) => string.Create(CultureInfo.InvariantCulture, $"{ServiceAddress.Root}{ContentPath}/{id}");

    public void AddTo(ServiceHost host)
    {
        host.Add(ContentPath, request =>
            int.TryParse(request.RemainingPath, CultureInfo.InvariantCulture, out int id) && files.Has(id)
                ? new ServiceReply(files.Content(id))
                : new ServiceReply([], Status: 404)
        );
        host.Add($"{EndPoints.GetFilesVersionEndPoint}/{Actions.FilesVersionAction}", ListChanges);
        host.Add($"{EndPoints.FileDownloadEndPoint}/{Actions.FileDownloadAction}", Download);
        if (!takesChanges)
            return;
        host.Add(IdsPath, CreateIds);
        host.Add($"{EndPoints.FileUploadEndPoint}/{Actions.FileUploadAction}", Upload);
        host.Add($"{EndPoints.FileDeleteEndPoint}/{Actions.FileDeleteAction}", Delete);
    }

    private ServiceReply ListChanges(ServiceRequest request)
    {
        int gameVersion = Number(request.Fields[Keys.FilesVersionID.Value]);
        int version = files.Version;
        if (version <= gameVersion)
            return ServiceReply.Json(new JsonObject());
        IEnumerable<JsonObject> changes = files
            .ChangedSince(gameVersion)
            .Select(static file => new JsonObject
            {
                [Keys.UID.Value] = file.Id,
                [Keys.FileCategory.Value] = file.Category,
                [Keys.FileName.Value] = file.Name,
                [Keys.Delete.Value] = file.IsDeleted,
            });
        return ServiceReply.Json(
            new JsonObject { [Keys.FilesVersionID.Value] = version, [Keys.Files.Value] = new JsonArray([.. changes]) }
        );
    }

    private ServiceReply Download(ServiceRequest request)
    {
        JsonArray names = Parameters(request)[Keys.Files.Value]!.AsArray();
        GameFile?[] found = [.. names.Select(file => files.Find((string)file![Keys.FileName.Value]!))];
        if (Array.Exists(found, static file => file is null))
            return new ServiceReply([], Status: 404);
        return ServiceReply.Files(
            found.Select(file => new ReplyFile(
                file!.Name,
                file.Version.ToString(CultureInfo.InvariantCulture),
                file.Id,
                file.Category,
                files.Content(file.Id)
            ))
        );
    }

    private ServiceReply CreateIds(ServiceRequest request)
    {
        int count = Number(request.RemainingPath);
        return count is < 1 or > MaxIds
            ? new ServiceReply([], Status: 400)
            : ServiceReply.Json(new JsonArray([.. files.NewIds(count).Select(static id => new JsonObject { ["id"] = id })]));
    }

    private ServiceReply Upload(ServiceRequest request)
    {
        GameFile file = files.Change(
            Number(request.Fields[Keys.FileUniqueID.Value]),
            request.Fields[Keys.FileName.Value],
            Number(request.Fields[Keys.FileCategory.Value]),
            request.Files[Keys.File.Value].Content
        );
        return ServiceReply.Json(
            new JsonObject
            {
                [Keys.FileVersion.Value] = file.Version.ToString(CultureInfo.InvariantCulture),
                [Keys.FilesVersionID.Value] = file.Version,
            }
        );
    }

    private ServiceReply Delete(ServiceRequest request)
    {
        JsonNode parameters = Parameters(request);
        GameFile file = files.Change(
            Number((string)parameters[Keys.UID.Value]!),
            (string)parameters[Keys.FileName.Value]!,
            Number((string)parameters[Keys.FileCategory.Value]!),
            null
        );
        return ServiceReply.Json(new JsonObject { [Keys.FilesVersionID.Value] = file.Version });
    }

    private static JsonNode Parameters(ServiceRequest request) => JsonNode.Parse(request.Fields[Server.Parameters.Parameter.Value])!;

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}

using System.Collections;

namespace Social;

// Posts: on the player's page, with pictures, or as stories about things of the game.
public sealed partial class FacebookAPI
{
    private const string StagedPictureName = "namejpg";

    /// <summary>The last story that went out.</summary>
    public Publication? PendingPublication { get; private set; }

    private IEnumerator TryPublish(WaitingOperation operation, Publication publication, bool askForPermission)
    {
        yield return TryGetPermissions(operation);
        if (operation.State != OperationState.Success) yield break;
        if (!HasLocalPermission(PublishPermission) && askForPermission)
        {
            yield return TryReauthorizeWithPermissions(operation, [PublishPermission]);
            if (operation.State != OperationState.Success) yield break;
        }
        if (!CanExecuteAPI()) yield break;
        bool isAllowed = HasLocalPermission(PublishPermission);
        if (publication.PublicationType is Publication.Type.Story or Publication.Type.Image)
        {
            if (isAllowed) yield return publication.PublicationType == Publication.Type.Story ? TryPublishStory(operation, publication) : TryPublishImage(operation, publication);
            else
            {
                DebugLog("Fail to publish as user do not have publish permission.");
                operation.State = OperationState.Failed;
            }
        }
        else if (isAllowed && !publication.HasTargets()) yield return Post(operation, "me/feed", Form(publication.GenerateFeedParameters()));
        // The player sends it himself.
        else yield return Ask(operation, answer => Network.ShowFeedDialog(publication, answer));
        DebugLog($"Finish publish, succeed : {operation.State == OperationState.Success}");
    }

    private IEnumerator TryPublishImage(WaitingOperation operation, Publication publication)
    {
        if (!publication.HasImage() && string.IsNullOrEmpty(publication.ImageUrl))
        {
            Logger.LogWarning(nameof(FacebookAPI), "A post without its picture isn't sent");
            operation.State = OperationState.Failed;
            yield break;
        }
        WebForm form = Form(new() { ["message"] = publication.Message });
        if (publication.HasImage()) form.AddBinary("image", publication.Image!.EncodePng(), publication.GetImageName(), "image/png");
        if (!string.IsNullOrEmpty(publication.ImageUrl)) form.AddField("url", publication.ImageUrl);
        yield return Post(operation, "me/photos", form);
    }

    private IEnumerator TryPublishStory(WaitingOperation operation, Publication publication)
    {
        PendingPublication = publication;
        string objectId = publication.StoryObjectId ?? "", picture = publication.LinkImage ?? "";
        if (publication.HasImage())
        {
            objectId = "";
            WebForm form = new();
            form.AddBinary("file", publication.Image!.EncodeJpeg(), StagedPictureName, "image/jpeg");
            yield return Post(operation, "me/staging_resources", form, answer => (picture = Uri.UnescapeDataString(Find(answer, "uri"))).Length > 0);
            if (operation.State != OperationState.Success) yield break;
        }
        else if (string.IsNullOrEmpty(publication.StoryObject))
        {
            Logger.LogError(nameof(FacebookAPI), "Cannot publish story as it is not recognized.");
            operation.State = OperationState.Failed;
            yield break;
        }
        if (objectId.Length == 0)
        {
            yield return Post(operation, $"/me/objects/{RequestObject.AppNameSpace}:{publication.StoryObject}",
                Form(publication.GenerateObjectParameters(RequestObject.AppNameSpace, picture)), answer => (objectId = Find(answer, "id")).Length > 0);
            if (operation.State != OperationState.Success) yield break;
        }
        yield return Post(operation, $"/me/{RequestObject.AppNameSpace}:{publication.StoryAction}", Form(publication.GenerateDirectStoryParameters(objectId)));
    }

    private IEnumerator Post(WaitingOperation operation, string path, WebForm form, Func<NetworkAnswer, bool>? read = null) =>
        Ask(operation, answer => Network.Ask("POST", path, answer, form), read);

    private static string Find(NetworkAnswer answer, string key)
    {
        string found = answer.Data?[key].AsText ?? "";
        if (found.Length == 0) Logger.LogError(nameof(FacebookAPI), $"Can't find {key} in what a story needs : {answer}");
        return found;
    }

    private static WebForm Form(Dictionary<string, string> fields)
    {
        var form = new WebForm();
        foreach ((string name, string value) in fields) form.AddField(name, value);
        return form;
    }
}

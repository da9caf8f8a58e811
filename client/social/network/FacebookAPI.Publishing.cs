/*
 * Publishes messages, pictures and stories, and picks the route by the type of the post, the
 * publish permission and the targets. TryPublish refreshes the permissions, asks for a missing one
 * if it may, and hands over to one routine, which leaves its outcome in the operation. A story can
 * take three requests in a fixed order: upload the picture, create the object, publish the story.
 * Each of the first two passes its result on through a callback that fills a local variable. Apart
 * from the dialog, the routes send their forms through Post.
 */
using System.Collections;

namespace Social;

// Posts: on the player's page, with pictures, or as stories about objects in the game.
public sealed partial class FacebookAPI
{
    private const string StagedPictureName = "namejpg";

    /// <summary>The last story that the game has tried to publish.</summary>
    public Publication? PendingPublication { get; private set; }

    /// <summary>
    /// Stories and pictures need the publish permission and fail without it. Other posts go
    /// straight to the player's page if the permission is there and no targets are set; otherwise
    /// the network's dialog opens.
    /// </summary>
    private IEnumerator TryPublish(WaitingOperation operation, Publication publication, bool askForPermission)
    {
        DebugLog("Try Publish.");
        // The choice of route depends on the permissions, so they are fetched again before each
        // post.
        yield return TryGetPermissions(operation);
        if (operation.State != OperationState.Success)
        {
            DebugLog("Fail to get actual permission.");
            yield break;
        }
        // If the game may not ask, the routine goes on without the permission. A plain message can
        // then still be sent through the dialog, while a story fails below. If the game asks and
        // is refused, even a message ends here.
        if (!HasLocalPermission(PublishPermission) && askForPermission)
        {
            yield return TryReauthorizeWithPermissions(operation, [PublishPermission]);
            if (operation.State != OperationState.Success)
            {
                DebugLog("Fail to reauthorize with publish permission.");
                yield break;
            }
        }
        // Read after the possible new sign-in, which may have added the permission.
        bool isAllowed = HasLocalPermission(PublishPermission);
        // Players are rewarded for successful posts, so the post must fail if the social network isn't available.
        if (!CanExecuteAPI())
            operation.State = OperationState.Failed;
        else if (publication.PublicationType is Publication.Type.Story or Publication.Type.Image)
        {
            if (isAllowed)
            {
                yield return publication.PublicationType == Publication.Type.Story
                    ? TryPublishOpenGraphStory(operation, publication)
                    : TryPublishImage(operation, publication);
            }
            else
            {
                DebugLog("Fail to publish as user do not have publish permission.");
                operation.State = OperationState.Failed;
            }
        }
        else if (isAllowed && !publication.HasTargets())
            yield return TryDirectPublishMessage(operation, publication);
        else
            yield return TryIndirectPublishMessage(operation, publication);
        DebugLog($"Finish publish, succeed : {operation.State == OperationState.Success}");
    }

    /// <summary>
    /// Has no yield of its own, so the log line is written as soon as the method is called. The
    /// caller then runs the returned routine. Other methods here that return Post or RunRequest
    /// work the same way.
    /// </summary>
    private IEnumerator TryDirectPublishMessage(WaitingOperation operation, Publication publication)
    {
        DebugLog("Try Direct Publish Message.");
        return TryFeedRequest(operation, publication);
    }

    private IEnumerator TryFeedRequest(WaitingOperation operation, Publication publication) =>
        Post(operation, "me/feed", CreateForm(publication.GenerateFeedParameters()), OnMessageDirectPublished);

    private bool OnMessageDirectPublished(NetworkResponse answer) => LogResponse("Direct Publish Message : ", answer);

    /// <summary>Opens the network's own dialog, in which the player sends the message.</summary>
    private IEnumerator TryIndirectPublishMessage(WaitingOperation operation, Publication publication)
    {
        DebugLog("Try Indirect Publish Message.");
        return RunRequest(operation, answer => Network.ShowFeedDialog(publication, answer), OnFeedPublication);
    }

    private bool OnFeedPublication(NetworkResponse answer) => LogResponse("Indirect Publish Message : ", answer);

    private IEnumerator TryPublishImage(WaitingOperation operation, Publication publication)
    {
        // Either a texture or a link is enough. With neither, the post fails before a request is
        // made.
        if (!publication.HasImage() && string.IsNullOrEmpty(publication.ImageUrl))
        {
            Logger.LogWarning(nameof(FacebookAPI), "A post without its picture isn't sent");
            operation.State = OperationState.Failed;
            yield break;
        }
        WebForm form = CreateForm(new() { ["message"] = publication.Message });
        // The texture and the link are checked separately, so a post that has both sends both.
        if (publication.HasImage())
            form.AddBinary("image", publication.Image!.EncodePng(), publication.GetImageName(), "image/png");
        if (!string.IsNullOrEmpty(publication.ImageUrl))
            form.AddField("url", publication.ImageUrl);
        DebugLog($"Try Publish Image : {publication}");
        yield return Post(operation, "me/photos", form, OnImagePublished);
    }

    private bool OnImagePublished(NetworkResponse answer) => LogResponse("Publish image : ", answer);

    /// <summary>Publishes a story. If necessary, uploads its picture and creates its object first.</summary>
    private IEnumerator TryPublishOpenGraphStory(WaitingOperation operation, Publication publication)
    {
        // Set before the checks below, so a story that fails later is kept here too.
        PendingPublication = publication;
        string picture = string.IsNullOrWhiteSpace(publication.LinkImage) ? "" : publication.LinkImage;
        string objectId = "";
        // A texture is uploaded and leads to a new object, even if the post has a StoryObjectId.
        // Without a texture, the post must name a StoryObject, and an existing StoryObjectId is
        // used. For example, a post without a texture but with the object ID "42" needs one
        // request, and without that ID it needs two.
        if (publication.HasImage())
        {
            // The link of the uploaded picture replaces LinkImage. The callback runs while the
            // answer is read, so the variable is set when the routine continues.
            yield return TryUploadOpenGraphImage(operation, publication.Image!, found => picture = found);
            if (operation.State != OperationState.Success)
                yield break;
        }
        else if (string.IsNullOrEmpty(publication.StoryObject))
        {
            Logger.LogError(nameof(FacebookAPI), "Cannot publish story as it is not recognized.");
            operation.State = OperationState.Failed;
            yield break;
        }
        else
            objectId = publication.StoryObjectId ?? "";
        // An empty ID means that no usable object exists yet, so one is created with the picture
        // found above.
        if (objectId.Length == 0)
        {
            yield return TryCreateOpenGraphObject(operation, publication, picture, made => objectId = made);
            if (operation.State != OperationState.Success)
                yield break;
        }
        // Both ways of getting here provide an object ID: the post had one, or the creation has
        // just succeeded.
        yield return TryDirectPublishOpenGraphStory(operation, publication, objectId);
    }

    private IEnumerator TryUploadOpenGraphImage(WaitingOperation operation, Texture image, Action<string> onUploaded)
    {
        DebugLog("Try upload open graph image.");
        WebForm form = new();
        // Encoded as JPEG, to match the declared content type. Pictures posted by TryPublishImage
        // are sent as PNG instead.
        form.AddBinary("file", image.EncodeJpeg(), StagedPictureName, "image/jpeg");
        DebugLog($"Update staging image : {image.Width}x{image.Height} : {image.Name}");
        return Post(operation, "me/staging_resources", form, OnImageUploaded, "Error on Open Graph Image Uploaded : ");

        bool OnImageUploaded(NetworkResponse answer)
        {
            DebugLog("Success to upload open graph image : ", answer);
            // The address is unescaped before it is passed on, so that "%3A" becomes a colon, for
            // example. If the answer has no address, onUploaded isn't called and the reader
            // returns false.
            return Find(answer, "uri", "Can't find image uri on Open Graph Upload Image : ", uri =>
                onUploaded(Uri.UnescapeDataString(uri))
            );
        }
    }

    private IEnumerator TryCreateOpenGraphObject(
        WaitingOperation operation,
        Publication publication,
        string imageURI,
        Action<string> onCreated
    )
    {
        // With the namespace "game" and the object "level" this gives "game:level", and the
        // request goes to "/me/objects/game:level".
        string type = $"{GetAppNameSpace()}:{publication.StoryObject}";
        DebugLog($"Try create open graph object : {type} at {imageURI}");
        return Post(
            operation,
            $"/me/objects/{type}",
            CreateForm(publication.GenerateObjectParameters(GetAppNameSpace(), imageURI)),
            OnOpenGraphObjectCreated,
            "Error on Open Graph Object Creation : "
        );

        bool OnOpenGraphObjectCreated(NetworkResponse answer)
        {
            DebugLog("Success to create open graph object requests : ", answer);
            // The ID found here is what the story refers to, so an answer without one makes the
            // reader return false.
            return Find(answer, "id", "Can't find object id on Open Graph Object Creation : ", onCreated);
        }
    }

    private IEnumerator TryDirectPublishOpenGraphStory(WaitingOperation operation, Publication publication, string objectID)
    {
        DebugLog($"Try direct publish open graph story {publication} [{objectID}]");
        // The action takes the same prefix as the object type: the namespace "game" and the action
        // "win" give the path "/me/game:win". The object is named only in the form.
        return Post(
            operation,
            $"/me/{GetAppNameSpace()}:{publication.StoryAction}",
            CreateForm(publication.GenerateDirectStoryParameters(objectID)),
            OnDirectOpenGraphStoryPublished,
            "Error on Open Graph Story Direct Publish : "
        );
    }

    private bool OnDirectOpenGraphStoryPublished(NetworkResponse answer) =>
        LogResponse("Success to direct publish open graph story : ", answer);

    /// <summary>
    /// RunRequest supplies the answer callback that SendRequest reports to. The read function then
    /// examines the response and returns whether it is usable.
    /// </summary>
    private IEnumerator Post(
        WaitingOperation operation,
        string path,
        WebForm form,
        Func<NetworkResponse, bool> read,
        string? failure = null
    ) => RunRequest(operation, answer => Network.SendRequest("POST", path, answer, form), read, failure);

    /// <summary>
    /// Returns true for any response, so it suits readers of requests whose answer holds nothing
    /// that a later step needs. Where a value is needed, Find is used instead.
    /// </summary>
    private bool LogResponse(string label, NetworkResponse answer)
    {
        DebugLog(label, answer);
        return true;
    }

    /// <summary>Passes a value from a response to the callback. If the value is missing, logs an error and returns false.</summary>
    private static bool Find(NetworkResponse answer, string key, string failure, Action<string> onFound)
    {
        // Missing data and an empty value both end up as an empty text, and both count as not
        // found.
        string found = answer.Data?[key].AsText ?? "";
        // The callback runs before the method returns, so a variable that it fills is ready for
        // the next request.
        if (found.Length > 0)
            onFound(found);
        else
            Logger.LogError(nameof(FacebookAPI), $"{failure}{answer}");
        return found.Length > 0;
    }

    /// <summary>
    /// Holds text fields only. A caller with a picture adds its bytes to the returned form
    /// afterwards.
    /// </summary>
    private static WebForm CreateForm(Dictionary<string, string> fields)
    {
        var form = new WebForm();
        foreach ((string name, string value) in fields)
            form.AddField(name, value);
        return form;
    }
}

/*
 * Forwards button presses to the microblog API and writes each result to the log. Every action
 * fetches the API from the social manager at the moment of the press, and does nothing when there
 * is none. Two values live between presses: the PIN, which must be set before EnterPin sends it,
 * and the last received picture, which PublishImage posts.
 */
namespace Social;

/// <summary>For developers: tests the microblog service, and logs its responses.</summary>
public sealed class DebugTwitter : Component
{
    /// <summary>Shows the last picture that was received.</summary>
    [Authored]
    internal RawImage? _picture;

    private string _pin = "";
    private Texture? _twitterUserImage;

    /// <summary>
    /// Looked up again at each use, so an API that becomes available later is found without
    /// reopening this component.
    /// </summary>
    private static TwitterAPI? Service => SocialManager.TryGetInstance?.GetAvailableSocialAPI<TwitterAPI>();
    /// <summary>
    /// Evaluated at each read, so the text carries the time of the post and differs from one post
    /// to the next.
    /// </summary>
    private static string Message => $"I'm posting on twitter and its awesome! {ZorvikTime.UtcNow}";

    // Bound to the buttons and to the field.

    public void SetPin(string pin) => _pin = pin;

    public void Initialize() => Service?.Initialize(static result => LogResponse($"Initialize Response : {result}"));

    public void Connect() => Service?.Connect(static result => LogResponse($"ConnectResponse : {result}"));

    public void EnterPin() => Service?.EnterPin(_pin, static result => LogResponse($"EnterPin : {result}"));

    public void GetUserInfo() => Service?.GetUserInfo();

    public void PublishMessage() => Publish(new Publication(Publication.Type.Message).BuildMessage(Message));

    public void PublishImage() => Publish(new Publication(Publication.Type.Image).BuildMessageWithImage(Message, _twitterUserImage!));

    public void GetImage() =>
        Service?.GetImage(
            (picture, _, _) =>
            {
                LogResponse($"ImageResponse : {picture != null}");
                if (picture != null)
                    LogResponse($"image size : {picture.Width} x {picture.Height}");
                // Stored even when null, so a fetch without a picture also discards the one from
                // an earlier fetch.
                _twitterUserImage = picture;
                if (_picture != null)
                {
                    _picture.Texture = picture;
                    // Switches the element off when there is no picture, and on again with the
                    // next one.
                    _picture.Enabled = picture != null;
                }
            },
            -1,
            -1
        );

    public void GetFriends() => Service?.FetchFriends(askForPermission: true, static result =>
        {
            if (result == SocialAPI.ResultState.Success)
            {
                LogResponse(
                    $"FetchFriends : [{string.Concat(Service.Friends.Select(static friend => $"{friend.UserId} : {friend.Name},"))}]"
                );
            }
            else
            {
                // TwitterAPI.FetchFriends reports Failed in every state, so with that class this
                // branch runs.
                Log.Warning("[DebugSocial] TwitterAPI Fail to FetchFriends.");
            }
        });

    private static void Publish(Publication publication) =>
        Service?.Publish(publication, static result => LogResponse($"publish result : {result}"));

    private static void LogResponse(string answer) => Log.Info($"[DebugSocial] TwitterAPI {answer}");
}

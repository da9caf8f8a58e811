namespace Zorvik.Assets;

/// <summary>Settings without which the game's core can't work.</summary>
internal sealed class CoreSettings : ContentPiece
{
    public override void Build(ContentOutput content) =>
        content.Resource(IAsyncResourceManager.AsyncResourceManagerResourceFilePath,
            content.Data<AsyncResourceManager>("Singleton_AsyncResourceManager"));
}

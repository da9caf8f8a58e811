namespace Zorvik.Assets;

/// <summary>Settings that the game's core requires.</summary>
internal sealed class CoreSettings : ContentPiece
{
    public override void Build(ContentOutput content) =>
        content.Resource(
            IAsyncResourceManager.AsyncResourceManagerResourceFilePath,
            content.Data<AsyncResourceManager>("Singleton_AsyncResourceManager")
        );
}

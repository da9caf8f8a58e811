/*
 * Adapts handlers that take no argument, or just a block index, to the delegate types of the newer
 * and older tracks' events. Each proxy keeps the handler as Target and hands out its own Invoke
 * method through Source, so the proxy object becomes the target of the delegate stored in the
 * event. DelegateProxy.Remove relies on that link to find a subscription again from the bare
 * handler. A proxy is made per subscription, so a plain -= with a fresh wrapper would match
 * nothing.
 */
using Zorvik.TrackNetwork;
using OlderBlock = Zorvik.OlderTrack.Block;
using OlderTrack = Zorvik.OlderTrack.Track;

// The track's events have more parameters than the game's handlers, so each handler gets a wrapper.
public partial class LoadedTrackProxy
{
    public interface IDelegateProxy
    {
        /// <summary>The delegate that is added to the event.</summary>
        Delegate SourceDelegate { get; }

        /// <summary>The wrapped handler.</summary>
        Delegate Target { get; }
    }

    public abstract class DelegateProxy : IDelegateProxy
    {
        public abstract Delegate SourceDelegate { get; }
        public abstract Delegate Target { get; }

        /// <summary>Returns the event's delegates without the first one that wraps the given handler.</summary>
        public static T? Remove<T>(T? parent, Delegate? child)
            where T : Delegate
        {
            if (parent is null)
                return null;
            // Delegate equality compares the method and its target object, so a handler matches
            // even if the caller passes a new delegate for the same method. The first match ends
            // the search: with a handler added twice, one call takes away one wrapper and the
            // other stays. When the last member goes, Delegate.Remove returns null.
            foreach (Delegate member in parent.GetInvocationList())
                if (member.Target is IDelegateProxy proxy && proxy.Target.Equals(child))
                    return (T?)Delegate.Remove(parent, member);
            // A handler that was never added leaves the delegates as they were.
            return parent;
        }
    }

    public sealed class TrackNetworkDelegateProxy(Action target) : DelegateProxy
    {
        public TrackDeformer.TrackDelegate Source => Invoke;
        public override Delegate SourceDelegate => Source;
        public override Delegate Target => target;

        private void Invoke(Track track) => target();
    }

    public sealed class StaticTrackNetworkDelegateProxy(Action target) : DelegateProxy
    {
        public TrackDeformer.TrackContextDelegate Source => Invoke;
        public override Delegate SourceDelegate => Source;
        public override Delegate Target => target;

        private void Invoke(Track track, DeformContext context) => target();
    }

    /// <summary>
    /// Reduces the block to its Index, so one Action&lt;int&gt; can serve both block types.
    /// </summary>
    public sealed class StaticBlockNetworkDelegateProxy(Action<int> target) : DelegateProxy
    {
        public Block.DeformBlockDelegate Source => Invoke;
        public override Delegate SourceDelegate => Source;
        public override Delegate Target => target;

        private void Invoke(Block block, DeformContext context) => target(block.Index);
    }

    // Adapters for the events of older tracks.

    public sealed class TrackDelegateProxy(Action target) : DelegateProxy
    {
        public OlderTrack.TrackDelegate Source => Invoke;
        public override Delegate SourceDelegate => Source;
        public override Delegate Target => target;

        private void Invoke(OlderTrack track) => target();
    }

    public sealed class StaticTrackDelegateProxy(Action target) : DelegateProxy
    {
        public OlderTrack.TrackContextDelegate Source => Invoke;
        public override Delegate SourceDelegate => Source;
        public override Delegate Target => target;

        private void Invoke(OlderTrack track, Zorvik.OlderTrack.DeformContext context) => target();
    }

    public sealed class StaticBlockDelegateProxy(Action<int> target) : DelegateProxy
    {
        public OlderBlock.DeformBlockDelegate Source => Invoke;
        public override Delegate SourceDelegate => Source;
        public override Delegate Target => target;

        private void Invoke(OlderBlock block, Zorvik.OlderTrack.DeformContext context) => target(block.Index);
    }
}

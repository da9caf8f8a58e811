using Zorvik.SystemError;
using Zorvik.SystemMessaging.Internals;

namespace Zorvik.SystemError
{
    /// <summary>An error code of the platform.</summary>
    public interface IErrorCode;

    /// <summary>The result of a call to the platform.</summary>
    public interface IResult
    {
        bool IsSuccess();
    }

    public sealed class ErrorCode_default : IErrorCode;

    public sealed class Result_default : IResult
    {
        public bool IsSuccess() => true;
    }
}

namespace Zorvik.SystemMessaging.Internals
{
    /// <summary>A platform that may show messages of its own.</summary>
    public interface ISystemMessaging
    {
        bool CanShowError();
        void ShowError(IResult result);
        void ShowError(IErrorCode error);
        void ShowNetworkConnectionError();
        void ShowAccountConnectionError();
    }

    /// <summary>A platform that leaves all messages to the game.</summary>
    public sealed class SystemMessaging_default : ISystemMessaging
    {
        public bool CanShowError() => false;

        public void ShowError(IResult result) { }

        public void ShowError(IErrorCode error) { }

        public void ShowNetworkConnectionError() { }

        public void ShowAccountConnectionError() { }
    }
}

namespace Zorvik.SystemMessaging
{
    /// <summary>Passes errors to the platform, which may show messages of its own.</summary>
    public sealed class SystemMessaging : TrueSingleton<SystemMessaging>
    {
        internal ISystemMessaging _internal = null!;

        public bool CanShowError() => _internal.CanShowError();

        public void ShowError(IResult result) => _internal.ShowError(result);

        public void ShowError(IErrorCode error) => _internal.ShowError(error);

        public void ShowNetworkConnectionError() => _internal.ShowNetworkConnectionError();

        public void ShowAccountConnectionError() => _internal.ShowAccountConnectionError();

        protected override void OnEnable() => _internal = new SystemMessaging_default();

        protected override void OnNullify()
        {
            _internal = null!;
            base.OnNullify();
        }
    }
}

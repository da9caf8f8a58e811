namespace Zorvik.Network;

/// <summary>The result of an exchange. Values below 300 are successes.</summary>
public enum HttpStatus : uint
{
    Continue = 100,
    SwitchingProtocols = 101,
    OK = 200,
    Created = 201,
    Accepted = 202,
    NonAuthoritativeInformation = 203,
    NoContent = 204,
    ResetContent = 205,
    PartialContent = 206,
    MultipleChoices = 300,
    MovedPermanently = 301,
    Found = 302,
    SeeOther = 303,
    NotModified = 304,
    UseProxy = 305,
    TemporaryRedirect = 307,
    BadRequest = 400,
    Unauthorized = 401,
    PaymentRequired = 402,
    Forbidden = 403,
    NotFound = 404,
    MethodNotAllowed = 405,
    NotAcceptable = 406,
    ProxyAuthenticationRequired = 407,
    RequestTimeOut = 408,
    Conflict = 409,
    Gone = 410,
    LengthRequired = 411,
    PreconditionFailed = 412,
    RequestEntityTooLarge = 413,
    RequestURITooLarge = 414,
    UnsupportedMediaType = 415,
    Requestedrangenotsatisfiable = 416,
    ExpectationFailed = 417,
    InternalServerError = 500,
    NotImplemented = 501,
    BadGateway = 502,
    ServiceUnavailable = 503,
    GatewayTimeOut = 504,
    HTTPVersionnotsupported = 505,

    /// <summary>The response can't be read, or a callback has thrown an exception.</summary>
    ServerParsingError = 600,

    /// <summary>The daily event or contest is over, or the client has ended the request early.</summary>
    EventTerminated = 10023,
    ProductNotAvailable = 10024,
    ServerIsNotAvailable = 10025,
    WrongClientVersion = 10026,
    UserInventoryNotFound = 10030,
    UserInventoryAddItemNoPurchaseFound = 10031,
    AccountAlreadyInUse = 10032,

    /// <summary>The <see cref="IHttpRequestEmitter"/> cancelled the request before it was sent.</summary>
    Aborted = 10033,
    CatalogSyncError = 20003,
}

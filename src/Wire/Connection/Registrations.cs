namespace Bistro.Wire;

/// <summary>Where push messages reach the player, and in which language.</summary>
public sealed class SendPushNotificationTokenRequest
{
    public string? FcmToken { get; set; }
    public string? LanguageCode { get; set; }
}

public sealed class RegisterAppsflyerIdRequest
{
    public string? AppsflyerId { get; set; }
}

public sealed class RedeemCodeResponse
{
    public bool IsSuccess { get; set; }
    public StateDto? State { get; set; }
}

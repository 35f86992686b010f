namespace Bistro.GameServer.Players;

/// Push messages and install attribution have no service behind them here.
public static class Registrations
{
    public static void Offer(Rulebook rules)
    {
        rules.Post("register-fcm", 1, _ => new { });
        rules.Post("register-appsflyer", 1, _ => new { });
        rules.Post("appsflyer-conversion-data", 1, _ => new { });
    }
}

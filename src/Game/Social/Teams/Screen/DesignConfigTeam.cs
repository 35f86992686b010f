using Bistro.Game.Framework;

namespace Bistro.Game.Social;

/// <summary>The addresses of the team screens' backgrounds.</summary>
public sealed class DesignConfigTeam : DesignConfig
{
    public string TeamBackgroundBasePattern = "teams/TeamBackgroundBasePattern";
    public string TeamGenericBackground = "teams/TeamGenericBackground";
    public string TeamInfoElevation = "teams/TeamInfoElevation";
    public string TeamBackgroundInner = "teams/TeamBackgroundInner";
    public string TeamBackgroundInnerBlue = "teams/TeamBackgroundInnerBlue";
    public string TeamBackgroundInnerWhite = "teams/TeamBackgroundInnerWhite";
    public string TeamBackgroundHeader = "teams/TeamBackgroundHeader";
    public string TeamBackgroundFooter = "teams/TeamBackgroundFooter";
    public string TeamBackgroundBase = "teams/TeamBackgroundBase";
    public string TeamTournamentPopupBackground = "teams/TeamTournamentPopupBackground";
    public string TeamTournamentCurtain = "teams/TeamTournamentCurtain";
    public string TeamTournamentCurtainReward = "teams/TeamTournamentCurtainReward";
}

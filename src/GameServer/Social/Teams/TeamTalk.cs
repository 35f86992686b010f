namespace Bistro.GameServer.Social;

/// <summary>What simulated team mates say. Like a real player's words, it isn't translated.</summary>
public static class TeamTalk
{
    public static readonly string[] SmallTalk =
    [
        "Hello, kitchen!", "Just finished another restaurant. On to the next!", "Three shields in a row. Come and get me.",
        "Who keeps knocking my statue over?", "One card missing from my deck. ONE.", "Perfect heist! I'm buying dessert.",
        "Out of energy again. Story of my life.", "Tip: spend your coins before you log off, or the raiders will.",
        "I said five more spins. That was an hour ago.", "Don't forget to ask for energy, it costs us nothing.",
        "Opened three chests and got the same card three times.", "My chef eats more than I do.", "Saving up my spins for a big bet.",
        "Lunch break = spin break.", "Somebody robbed me while I was making real soup.", "The next restaurant looks gorgeous.",
        "I have spare cards, just ask.", "Repaired everything. Let's see how long it lasts.", "What's everybody cooking today?",
        "Back from holiday. What did I miss?", "Got my revenge. Served cold, of course.", "Raised my bet and hit the big one!",
        "Finished a deck at last!", "Quiet in here. Is everybody spinning?", "This team is the best one I've been in.",
        "Off to do the dishes. See you later!",
    ];

    public static readonly string[] Answers =
    [
        "Haha, same here.", "Nice!", "Good to see you!", "I hear you.", "Well said.", "That's the spirit!", "You made my day.",
        "Keep those reels turning!", "Cheers to that.", "Glad somebody is awake in here.", "Ha! Love it.", "Noted, chef!",
    ];

    public static readonly string[] AnswersToQuestions =
    [
        "Good question. Anybody?", "No idea, I only came for the snacks.", "I was wondering the same.", "Ask me again after my coffee.",
        "Hard to say. Try it and tell us!", "Our leader will know.",
    ];

    public static readonly string[] Welcomes =
    [
        "Welcome to the team!", "Hi there, grab an apron!", "A new cook! Make yourself at home.",
        "Welcome! Ask for energy whenever you need it.",
        "Hello and welcome!", "Good to have you with us.", "Welcome aboard, chef!", "Hi! You've picked the right kitchen.",
    ];

    public static readonly string[] Thanks =
    [
        "Thank you!", "Thanks, just what I needed.", "You're a star!", "Much appreciated, chef.", "Thanks! I owe you one.",
        "That was quick, thanks!", "Best team ever.", "Dinner is on me!",
    ];
}

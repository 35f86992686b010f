using System.Diagnostics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Runs the game as its window does, with pictures that load in the background. Draws every frame, and
/// notes what is shown without its picture.
/// </summary>
public sealed class FilmedGame() : ClientGame(new() { Level = 12, Days = 3 })
{
    private static readonly SKRect Screen = SKRect.Create(GameHost.CanvasSize.X, GameHost.CanvasSize.Y);

    private readonly SKNoDrawCanvas canvas = new((int)GameHost.CanvasSize.X, (int)GameHost.CanvasSize.Y);

    /// <summary>The objects that were on the screen before their pictures had been loaded.</summary>
    public HashSet<string> Missing { get; } = [];

    /// <summary>
    /// Runs the game until the condition holds, and draws every frame. This takes real time, because this
    /// machine needs some to load the pictures.
    /// </summary>
    public void FilmUntil(Func<bool> isReached)
    {
        for (var watch = Stopwatch.StartNew(); !isReached();)
        {
            Assert.True(watch.Elapsed < TimeSpan.FromMinutes(2), $"Still waiting at {Top}. Locks:{Locks.LockingIDsToString()}");
            Advance(FrameSeconds);
            Host.Draw(canvas, canvas.DeviceClipBounds.Width, canvas.DeviceClipBounds.Height);
            if (Host.Scenes.Late is { } late && late.CanvasBox().IntersectsWith(Screen)) Missing.Add(ScreenCheck.PathOf(late));
            Thread.Sleep(1);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        canvas.Dispose();
    }
}

public sealed class FirstOpeningTests
{
    [Fact]
    public void WhatOpensForTheFirstTimeComesWithItsPictures()
    {
        using var game = new FilmedGame();
        game.Host.Pictures.LoadsInBackground = true;
        game.StartInMainScene();
        game.FilmUntil(() => !game.IsLocked && game.Asset<GamePages>().Awaited == null);
        game.Missing.Clear();

        // A swipe doesn't wait for pictures.
        game.Drag(new(500, 700), new(100, 700));
        FilmPage(GamePage.Restaurant);
        game.Raise("ChangeScreenToMain");
        FilmPage(GamePage.Slot);
        foreach (var button in Enum.GetValues<MenuButton>().Except([MenuButton.DailySpin, MenuButton.Chefs]))
        {
            FilmFromMenu($"Menu{button}", () => game.Top is { IsVisibilityAnimationOngoing: false } and not PanelHandlerHamburgerMenu);
            game.Top!.HidePanel();
            game.FilmUntil(() => !game.IsLocked);
        }
        FilmFromMenu("MenuChefs", () => game.IsOn("IsScreenChanging"));
        FilmPage(GamePage.Chefs);
        FilmFromMenu("MenuDailySpin", () => game.Asset<TransitionStateMachine>().IsTransitionDailySpin);
        FilmFor(seconds: 0.5, once: () => game.Asset<TransitionStateMachine>().Current == null);

        void FilmFromMenu(string button, Func<bool> hasOpened)
        {
            game.Tap("Menu");
            game.FilmUntil(() => game.Top is PanelHandlerHamburgerMenu { IsVisibilityAnimationOngoing: false });
            game.Tap(button);
            FilmFor(seconds: 0.5, once: hasOpened);
        }

        void FilmPage(GamePage page) =>
            FilmFor(seconds: 0.5, once: () => !game.IsOn("IsScreenChanging") && game.Amount("ScreenIndex") == (int)page);

        void FilmFor(double seconds, Func<bool> once)
        {
            game.FilmUntil(once);
            double end = game.Host.Time.Now + seconds;
            game.FilmUntil(() => game.Host.Time.Now >= end);
            Assert.Empty(game.Missing);
        }
    }
}

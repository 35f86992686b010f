using System.Numerics;

namespace Bistro.Engine;

/// <summary>Keys that the game reacts to. The window translates its own.</summary>
public enum Key
{
    Back, Enter, Tab, Space, Left, Right, Up, Down, Backspace, Delete, Home, End, NewLine, SelectAll, Copy, Cut, Paste, Undo, Redo,
}

/// <summary>The one pointer of the game: mouse or finger. Places are on the canvas.</summary>
public sealed class Pointer
{
    public Vector2 Position { get; internal set; }
    public Vector2 Previous { get; internal set; }
    public Vector2 Start { get; internal set; }
    public bool IsDown { get; internal set; }

    /// <summary>Of the last press: the second of a double click counts as 2.</summary>
    public int Clicks { get; internal set; } = 1;

    /// <summary>What the last press has met, or of a double click the first: that may have brought up something else for the second.</summary>
    public SceneObject? FirstMet { get; internal set; }

    /// <summary>The last press was to select all up to there.</summary>
    public bool Selects { get; internal set; }

    /// <summary>True in the frame in which the pointer went down or up, wherever on the screen and whoever took it.</summary>
    public bool WentDown { get; internal set; }
    public bool WentUp { get; internal set; }

    /// <summary>The object that gets the moves and the release.</summary>
    public SceneObject? Owner { get; internal set; }

    /// <summary>Hands the pointer to another object. The owner so far is told that it lost it.</summary>
    public void Capture(SceneObject owner)
    {
        if (Owner == owner) return;
        var before = Owner;
        Owner = owner;
        before?.OnPointerCancel(this);
    }
}

/// <summary>What the player does with pointer, wheel and keys. The window (or a test) reports it, the next frame hands it out.</summary>
public sealed class Input(GameHost game)
{
    private const double StrokePause = 0.2;

    /// <summary>A nudge of the desk moves the mouse less far.</summary>
    private const float ShortestMove = 12;

    private readonly Queue<Action> waiting = new();
    private readonly HashSet<Key> held = [];
    private readonly HashSet<Key> pressed = [];
    private double lastTurnTime = double.NegativeInfinity;

    /// <summary>Where the mouse is, whatever a key has pressed elsewhere, and where it was when Tab was pressed.</summary>
    private Vector2 mouse, mouseAtTab;

    /// <summary>The key that presses what Tab has led to, and where that was.</summary>
    private (Key Key, Vector2 Place)? keyPress;

    /// <summary>The last thing that the player did was to write a letter, into a field or on into one that has closed under his hands.</summary>
    private bool isWriting;

    /// <summary>The field that he wrote in has gone, and he has done nothing since but write.</summary>
    private bool isFieldLost;

    public Pointer Pointer { get; } = new();
    public Viewport Viewport { get; internal set; } = new(Vector2.Zero, 1);

    /// <summary>The field that gets all keys and typed text, until the player taps elsewhere.</summary>
    public TextField? Focus
    {
        get;
        internal set
        {
            var before = field;
            field = value;
            if (before == value || before is not { IsLive: true }) return;
            before.OnComposing("");
            before.Left?.Invoke();
        }
    }

    /// <summary>
    /// Where Tab has led who plays by keyboard. Space bar and enter key press there, for as long as a finger could and the mouse rests;
    /// null leaves them to the game.
    /// </summary>
    public SceneObject? Chosen
    {
        get => field != null && game.Scenes.IsTabStop(field) ? field : null;
        private set;
    }

    /// <summary>
    /// A touchpad reports one stroke as many turns of the wheel, which ebb away. Only the first turns a page.
    /// </summary>
    public bool BeginsStroke { get; private set; }

    /// <summary>-1 or 1 in the frame in which a stroke began that went sideways, over nothing that scrolls that way.</summary>
    public int PageTurn { get; private set; }

    /// <summary>-1 or 1 in the frame in which the arrow to the left or to the right went down.</summary>
    public int Arrow => IsPressed(Key.Left) ? -1 : IsPressed(Key.Right) ? 1 : 0;

    /// <summary>True in the frame in which the key went down.</summary>
    public bool IsPressed(Key key) => pressed.Contains(key);

    public bool IsHeld(Key key) => held.Contains(key);

    /// <summary>True in the frame in which the player pressed anything, with pointer or keys, or turned the page.</summary>
    public bool HasActed => Pointer.WentDown || pressed.Count > 0 || PageTurn != 0;

    public void PointerDown(Vector2 windowPoint, int clicks = 1, bool selects = false) => waiting.Enqueue(() =>
    {
        if (!Pointer.IsDown) (Pointer.Clicks, Pointer.Selects) = (clicks, selects);
        Chosen = null;
        Press(mouse = Viewport.ToCanvas(windowPoint));
    });

    public void PointerMove(Vector2 windowPoint) => waiting.Enqueue(() =>
    {
        if (keyPress == null) Move(Viewport.ToCanvas(windowPoint));
    });

    public void PointerUp(Vector2 windowPoint) => waiting.Enqueue(() => Release(Viewport.ToCanvas(windowPoint)));
    public void Wheel(Vector2 amount) => waiting.Enqueue(() => Turn(amount));
    public void KeyOfLetter() => waiting.Enqueue(Write);

    public void Type(string text) => waiting.Enqueue(() =>
    {
        Write();
        Focus?.OnText(text);
    });

    /// <summary>What an input method makes of the keys so far, as for Japanese. It comes again with each change, and empty at the end.</summary>
    public void Compose(string letters) => waiting.Enqueue(() => Focus?.OnComposing(letters));

    public void KeyUp(Key key) => waiting.Enqueue(() =>
    {
        held.Remove(key);
        if (keyPress is not { } press || press.Key != key) return;
        keyPress = null;
        Release(press.Place);
    });

    /// <summary>
    /// A key that is held down may be reported again and again: that moves the caret, but presses and sends nothing anew.
    /// In a text, the caret can select what it passes, and go far: by words, or to the text's end in place of the line's.
    /// </summary>
    public void KeyDown(Key key, bool selects = false, bool goesFar = false) => waiting.Enqueue(() =>
    {
        // Who writes on though his field has closed, as while the window was away, means nothing else by the space between two words.
        bool isBetweenWords = isWriting && key == Key.Space;
        isWriting = false;
        isFieldLost &= isBetweenWords;
        bool isNew = held.Add(key);
        // Enter and Escape mean the popup that has come up over the field.
        if (Focus == null || (key is Key.Enter or Key.Back && !game.Scenes.IsWithinReach(Focus)))
        {
            if (isNew && !isBetweenWords) Press(key, isBackwards: selects);
        }
        // A field may keep the caret when it has sent its words, which are to be sent once.
        else if (isNew || key != Key.Enter) Focus.OnKey(key, selects, goesFar);
    });

    /// <summary>The player has turned to another window: what he releases there is reported to nobody.</summary>
    public void LetGo() => waiting.Enqueue(() =>
    {
        held.Clear();
        (Pointer.IsDown, keyPress) = (false, null);
        Cancel();
    });

    internal void Update()
    {
        pressed.Clear();
        PageTurn = 0;
        Pointer.WentDown = Pointer.WentUp = false;
        while (waiting.TryDequeue(out var action))
        {
            try { action(); }
            catch (Exception exception) { game.Report(exception); }
        }
        if (Pointer.Owner is { IsLive: false }) Cancel();
        if (Focus is not { IsLive: false }) return;
        (Focus, isFieldLost) = (null, true);
    }

    private void Write() => isWriting = Focus != null || isFieldLost;

    private void Press(Key key, bool isBackwards)
    {
        // What it has opened or left behind means the keys to be the game's again.
        var chosen = Chosen = Chosen;
        if (key == Key.Tab) (Chosen, mouseAtTab) = (game.Scenes.TabStopBeside(chosen, isBackwards), mouse);
        else if (chosen == null || key is not (Key.Space or Key.Enter))
        {
            // Who turns the page or goes back has done with it: the space bar spins again.
            Chosen = null;
            pressed.Add(key);
        }
        else if (!Pointer.IsDown)
        {
            keyPress = (key, chosen.ToCanvas(chosen.Size / 2));
            Press(keyPress.Value.Place);
        }
    }

    private void Press(Vector2 point)
    {
        isWriting = isFieldLost = false;
        if (Pointer.IsDown) return;
        (Pointer.Position, Pointer.Start, Pointer.IsDown, Pointer.WentDown) = (point, point, true, true);
        Pointer.Owner = game.Scenes.Pick(point);
        if (Pointer.Clicks == 1) Pointer.FirstMet = Pointer.Owner;
        if (Focus != Pointer.Owner) Focus = null;
        Pointer.Owner?.OnPointerDown(Pointer);
    }

    private void Move(Vector2 point)
    {
        (Pointer.Previous, Pointer.Position, mouse) = (Pointer.Position, point, point);
        // Who comes back by Alt and Tab, and holds Tab for longer, has chosen nothing.
        if (Vector2.Distance(point, mouseAtTab) > ShortestMove) Chosen = null;
        // Who drags over a text selects it.
        for (var above = Pointer.Owner is TextField ? null : Pointer.Owner?.Parent; above != null; above = above.Parent)
        {
            if (!above.WantsDrag(Pointer)) continue;
            Pointer.Capture(above);
            break;
        }
        Pointer.Owner?.OnPointerMove(Pointer);
    }

    private void Release(Vector2 point)
    {
        if (!Pointer.IsDown) return;
        (Pointer.Position, Pointer.IsDown, Pointer.WentUp) = (point, false, true);
        var owner = Pointer.Owner;
        Pointer.Owner = null;
        owner?.OnPointerUp(Pointer);
    }

    /// <summary>A wheel that only knows up and down also moves what can only go sideways.</summary>
    private void Turn(Vector2 amount)
    {
        BeginsStroke = game.Time.RealNow - lastTurnTime > StrokePause;
        lastTurnTime = game.Time.RealNow;
        bool isSideways = Math.Abs(amount.X) > Math.Abs(amount.Y);
        float steps = isSideways ? amount.X : -amount.Y;
        if (Offer(steps, isSideways) || (!isSideways && Offer(steps, isSideways: true))) return;
        if (isSideways && BeginsStroke) PageTurn = Math.Sign(steps);
    }

    private bool Offer(float steps, bool isSideways)
    {
        for (var target = game.Scenes.Pick(Pointer.Position); target != null; target = target.Parent)
            if (target.OnWheel(steps, isSideways)) return true;
        return false;
    }

    private void Cancel()
    {
        var owner = Pointer.Owner;
        Pointer.Owner = null;
        owner?.OnPointerCancel(Pointer);
    }
}

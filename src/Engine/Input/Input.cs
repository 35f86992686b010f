using System.Numerics;

namespace Bistro.Engine;

/// <summary>The keys that the game reacts to. The window translates its own keys into these.</summary>
public enum Key
{
    Back, Enter, Tab, Space, Left, Right, Up, Down, Backspace, Delete, Home, End, NewLine, SelectAll, Copy, Cut, Paste, Undo, Redo,
}

/// <summary>The pointer of the game, which mouse and finger move. All positions are on the canvas.</summary>
public sealed class Pointer
{
    public Vector2 Position { get; internal set; }
    public Vector2 Previous { get; internal set; }
    public Vector2 Start { get; internal set; }
    public bool IsDown { get; internal set; }

    /// <summary>How many quick clicks the last press continues: 2 for the second press of a double click.</summary>
    public int Clicks { get; internal set; } = 1;

    /// <summary>
    /// The object that the last press has hit. For a double click, the one that its first press has hit. Null once this object has left the
    /// screen, or shows something else.
    /// </summary>
    public SceneObject? FirstMet { get; internal set; }

    /// <summary>
    /// Whether the last press may act on this object. It may not if it is the second click of a double click, and the object came there
    /// only after the first: the player can't have seen it yet. The third click counts again, since players click their way through several
    /// popups.
    /// </summary>
    public bool IsMeantFor(SceneObject? met) => Clicks != 2 || FirstMet == met;

    /// <summary>
    /// Must be called when an object stays in its place but stands for something else, like a row of a list. The second click of a double
    /// click then presses nothing in this object, as the player hasn't seen the new content yet.
    /// </summary>
    public void ForgetFirstMet(SceneObject changed)
    {
        if (FirstMet?.IsBelow(changed) == true) FirstMet = null;
    }

    /// <summary>Whether the last press should select the text up to its place, as with the Shift key.</summary>
    public bool Selects { get; internal set; }

    /// <summary>Whether the pointer went down in this frame, wherever on the screen.</summary>
    public bool WentDown { get; internal set; }
    public bool WentUp { get; internal set; }

    /// <summary>The object that gets the pointer's moves and its release. Null if there is none.</summary>
    public SceneObject? Owner { get; internal set; }

    /// <summary>Gives the pointer to another object. The former owner is told that it has lost the pointer.</summary>
    public void Capture(SceneObject owner)
    {
        if (Owner == owner) return;
        var before = Owner;
        Owner = owner;
        before?.OnPointerCancel(this);
    }
}

/// <summary>What the player does with pointer, wheel and keys. The window or a test reports it, and the next frame handles it.</summary>
public sealed class Input(GameHost game)
{
    private const double StrokePause = 0.2;

    /// <summary>
    /// How far a stroke must come to turn a page, in notches of a wheel. A finger that only rests on a touchpad trembles less far.
    /// </summary>
    private const float ShortestStroke = 0.5f;

    /// <summary>How far the mouse must move, in units, to end the choice made with Tab. A knock on the desk moves it less.</summary>
    private const float ShortestMove = 12;

    /// <summary>
    /// How far apart, in units, the presses of a double click may lie. The window counts all quick taps of a finger as one series, wherever
    /// they land.
    /// </summary>
    private const float DoubleClickReach = 40;

    /// <summary>For how many seconds a hand still finishes a press, though the player sees that it comes too late.</summary>
    private const double LateSeconds = 0.4;

    private readonly Queue<Action> waiting = new();
    private readonly HashSet<Key> held = [];
    private readonly HashSet<Key> pressed = [];
    private double lastTurnTime = double.NegativeInfinity, lateUntil;
    private Vector2? latePlace;

    /// <summary>How far the wheel's present stroke has come, at most ShortestStroke, and whether it has counted already.</summary>
    private Vector2 stroke;
    private bool hasStrokeCounted;

    /// <summary>Where the mouse is, and where it was when Tab was pressed. A press by a key doesn't change this.</summary>
    private Vector2 mouse, mouseAtTab;

    /// <summary>The key that holds down the object chosen with Tab, and the place of that press. Null if there is none.</summary>
    private (Key Key, Vector2 Place)? keyPress;

    /// <summary>Whether the player's last action was to type a letter, into a field or after his field has lost the caret.</summary>
    private bool isWriting;

    /// <summary>Whether the field in which the player typed has lost the caret, and he has only typed since.</summary>
    private bool isFieldLost;

    /// <summary>Whether the last press of the space bar pressed something, and so means no space in a text.</summary>
    private bool isSpacePress;

    public Pointer Pointer { get; } = new();
    public Viewport Viewport { get; internal set; } = new(Vector2.Zero, 1);

    /// <summary>
    /// The field with the caret. A press beside it leaves the caret there, so that the player can write on. Null if there is none.
    /// </summary>
    public TextField? Focus
    {
        get;
        internal set
        {
            var before = field;
            field = value;
            isFieldLost = value == null && (before != null || isFieldLost);
            if (before != value && before is { IsLive: true }) before.OnComposing("");
        }
    }

    /// <summary>The field with the caret, unless something covers it. Null if there is none.</summary>
    private TextField? UncoveredFocus => Focus != null && game.Scenes.IsWithinReach(Focus) ? Focus : null;

    /// <summary>
    /// The object that the player has chosen with the Tab key. Space bar and Enter press it. Null if there is none, the mouse has moved
    /// since, or a finger couldn't press it now. These keys then belong to the game.
    /// </summary>
    public SceneObject? Chosen
    {
        get => field != null && game.Scenes.IsTabStop(field) ? field : null;
        private set;
    }

    /// <summary>
    /// -1 or 1 if a stroke has come far enough with the wheel's last turn; otherwise 0. A touchpad reports a stroke as many turns, but it
    /// may turn only one page.
    /// </summary>
    public int NewStroke { get; private set; }

    /// <summary>-1 or 1 in the frame in which the player turns the wheel sideways where nothing scrolls; otherwise 0.</summary>
    public int PageTurn { get; private set; }

    /// <summary>-1 or 1 in the frame in which the left or the right arrow key goes down; otherwise 0.</summary>
    public int Arrow => IsPressed(Key.Left) ? -1 : IsPressed(Key.Right) ? 1 : 0;

    /// <summary>Whether the key went down in this frame.</summary>
    public bool IsPressed(Key key) => pressed.Contains(key);

    public bool IsHeld(Key key) => held.Contains(key);

    /// <summary>Whether the player pressed anything in this frame, with pointer or keys, or turned the page.</summary>
    public bool HasActed => Pointer.WentDown || pressed.Count > 0 || PageTurn != 0;

    /// <summary>
    /// Must be called when something has left the screen by itself that the player may just be pressing. A press that comes a moment too
    /// late then doesn't count, as he doesn't mean what is there now. Without a place, it doesn't count anywhere, nor does a key.
    /// </summary>
    public void IgnoreLatePress(Vector2? place = null) => (latePlace, lateUntil) = (place, game.Time.RealNow + LateSeconds);

    public void PointerDown(Vector2 windowPoint, int clicks = 1, bool selects = false) => waiting.Enqueue(() =>
    {
        mouse = Viewport.ToCanvas(windowPoint);
        if (IsLate(mouse)) return;
        if (!Pointer.IsDown)
        {
            bool isNear = Vector2.Distance(mouse, Pointer.Start) < DoubleClickReach;
            Pointer.Clicks = isNear ? Math.Min(clicks, Pointer.Clicks + 1) : 1;
            Pointer.Selects = selects;
        }
        Chosen = null;
        Press(mouse);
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
        if (text == " " && isSpacePress && held.Contains(Key.Space)) return;
        if (text != " ") Write();
        Focus?.OnText(text);
    });

    /// <summary>Reports the unfinished letters of an input method, as for Japanese, at each change. At the end they are empty.</summary>
    public void Compose(string letters) => waiting.Enqueue(() =>
    {
        if (letters != "") Write();
        Focus?.OnComposing(letters);
    });

    public void KeyUp(Key key) => waiting.Enqueue(() =>
    {
        held.Remove(key);
        if (keyPress is not { } press || press.Key != key) return;
        keyPress = null;
        Release(press.Place);
    });

    /// <summary>
    /// Reports that a key went down. A key that is held may be reported again and again: it moves the caret, but presses nothing anew.
    /// "Selects" selects what the caret passes. "GoesFar" moves it by words, or to the end of the text instead of the line.
    /// </summary>
    public void KeyDown(Key key, bool selects = false, bool goesFar = false) => waiting.Enqueue(() =>
    {
        // A player may type on though a popup has covered his field, or though the field has closed, as while the window was away. His
        // space bar then still means a space, but only once after a word, and not if he has chosen something with Tab.
        bool isBetweenWords = key == Key.Space && Chosen == null && (Focus?.IsAfterWord ?? isWriting);
        isFieldLost &= isBetweenWords;
        isWriting = false;
        bool isNew = held.Add(key);
        // The other keys are meant for what covers the field, but only the field knows a backspace.
        var field = key == Key.Tab ? null : isBetweenWords || key == Key.Backspace ? Focus : UncoveredFocus;
        if (isNew && key == Key.Space) isSpacePress = !isBetweenWords && field == null;
        // Escape in an empty field also closes the popup around it.
        if (isNew && !isBetweenWords && (field == null || (key == Key.Back && field.Value == ""))) Press(key, isBackwards: selects);
        // A field may keep the caret after it has sent its words. Holding Enter mustn't send them again.
        if (isNew || key != Key.Enter) field?.OnKey(key, selects, goesFar);
    });

    /// <summary>Releases all keys and the pointer, as the player turns to another window. What he releases there isn't reported.</summary>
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
        if (Focus is { IsLive: false }) Focus = null;
        while (waiting.TryDequeue(out var action))
        {
            try { action(); }
            catch (Exception exception) { game.Report(exception); }
        }
        if (Pointer.Owner is { IsLive: false }) Cancel();
        if (Pointer.FirstMet is { IsLive: false }) Pointer.FirstMet = null;
    }

    private bool IsLate(Vector2? point) =>
        game.Time.RealNow < lateUntil && (latePlace is not { } place || (point is { } at && Vector2.Distance(at, place) < DoubleClickReach));

    private void Write() => isWriting = Focus != null || isFieldLost;

    private void Press(Key key, bool isBackwards)
    {
        if (IsLate(point: null)) return;
        // If the chosen object can't be pressed any more, the keys belong to the game again.
        var chosen = Chosen = Chosen;
        if (key == Key.Tab)
        {
            var next = game.Scenes.TabStopBeside(chosen ?? UncoveredFocus, isBackwards);
            (Chosen, mouseAtTab) = (next is TextField ? null : next, mouse);
            if (next is TextField field) field.Focus();
            else if (UncoveredFocus != null) Focus = null;
        }
        else if (chosen == null || key is not (Key.Space or Key.Enter))
        {
            // Who turns the page or goes back has finished with the chosen object: the space bar spins again.
            Chosen = null;
            pressed.Add(key);
        }
        else if (!Pointer.IsDown)
        {
            keyPress = (key, chosen.ToCanvas(chosen.Size / 2));
            Pointer.Clicks = 1;
            Press(keyPress.Value.Place);
        }
    }

    private void Press(Vector2 point)
    {
        isWriting = isFieldLost = false;
        if (Pointer.IsDown) return;
        (Pointer.Position, Pointer.Start, Pointer.IsDown, Pointer.WentDown) = (point, point, true, true);
        var met = Pointer.Owner = game.Scenes.Pick(point);
        if (Pointer.Clicks == 1) Pointer.FirstMet = met;
        for (var above = met?.Parent; above != null; above = above.Parent)
            if (above.TakesPresses) Pointer.Owner = above;
        Pointer.Owner?.OnPointerDown(Pointer);
    }

    private void Move(Vector2 point)
    {
        Pointer.Previous = Pointer.Position;
        Pointer.Position = point;
        mouse = point;
        // A player who comes back by Alt+Tab may have chosen something without wanting it. Moving the mouse ends that.
        if (Vector2.Distance(point, mouseAtTab) > ShortestMove) Chosen = null;
        // A drag over a text field selects its text, so nothing else may take it.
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

    /// <summary>Passes on a turn of the wheel. A wheel that only turns up and down also moves content that can only go sideways.</summary>
    private void Turn(Vector2 amount)
    {
        // The row that was chosen with Tab may now stand for something else.
        Chosen = null;
        bool isSideways = FollowStroke(amount);
        float steps = isSideways ? amount.X : -amount.Y;
        if (Offer(steps, isSideways) || (!isSideways && Offer(steps, isSideways: true))) return;
        if (isSideways && NewStroke != 0) PageTurn = NewStroke;
    }

    /// <summary>Adds a turn of the wheel to its stroke, or begins a new one. Returns whether the stroke goes sideways.</summary>
    private bool FollowStroke(Vector2 amount)
    {
        // A finger may tremble back a little, which is still the same stroke.
        bool isNew = game.Time.RealNow - lastTurnTime > StrokePause || Vector2.Dot(stroke + amount, stroke) < 0;
        if (isNew) (stroke, hasStrokeCounted) = (Vector2.Zero, false);
        lastTurnTime = game.Time.RealNow;
        stroke += amount;
        bool isSideways = Math.Abs(stroke.X) > Math.Abs(stroke.Y), isLong = stroke.Length() >= ShortestStroke;
        NewStroke = isLong && !hasStrokeCounted ? Math.Sign(isSideways ? stroke.X : -stroke.Y) : 0;
        hasStrokeCounted |= isLong;
        if (isLong) stroke *= ShortestStroke / stroke.Length();
        return isSideways;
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

/*
 * Lets the developer leaf through the reward pictures, with the name of the current one in the
 * status line. The scene collects the distinct names and passes them with a picture and a text to
 * TestTextureChanger, which keeps the current index.
 */
using Bistro.Engine;
using Bistro.Game.Rewards;

namespace Bistro.Game.DevTools;

/// <summary>Shows the pictures of all rewards, one at a time.</summary>
public sealed class PicturesScene : ToolScene
{
    protected override SceneObject[] Compose()
    {
        var browser = Script(new TestTextureChanger
        {
            Sprites = [.. RewardPictures.Names.Select(static name => RewardPictures.Of(name)).Distinct()],
            Image = new() { Size = new(480) }, Text = Status,
        });
        Ground.Children.Add(browser.Image);
        return [Controls.Button("Previous", browser.PreviousImage), Controls.Button("Next", browser.NextImage)];
    }
}

public sealed class TestTextureChanger : Component
{
    private int currentIndex;

    public required string[] Sprites { get; init; }

    public required Picture Image { get; init; }

    public required Text Text { get; init; }

    public void NextImage() => Show(currentIndex + 1);

    public void PreviousImage() => Show(currentIndex - 1);

    protected override void Start() => Show(currentIndex);

    private void Show(int index)
    {
        // Adding the length keeps the remainder from being negative. With 5 pictures, going back
        // from 0 gives (-1 + 5) % 5 = 4, and going on from 4 gives 0. Sprites must not be empty.
        currentIndex = (index + Sprites.Length) % Sprites.Length;
        Image.Source = Text.Value = Sprites[currentIndex];
    }
}

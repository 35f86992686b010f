using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Slot;

public sealed partial class SlotMachineLights
{
    private const int LampsPerSide = 6;

    private readonly Picture[] lamps = new Picture[2 * LampsPerSide];

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        for (int i = 0; i < lamps.Length; i++)
        {
            // The numbers go up on the left and down on the right, so that the light runs around the machine.
            bool isLeft = i < LampsPerSide;
            int row = isLeft ? LampsPerSide - 1 - i : i - LampsPerSide;
            var place = new Vector2(isLeft ? 15 : 437, 198 + row * 42);
            lamps[i] = NewLamp("MachineLampOn", place);
            Object.Children.Add(NewLamp("MachineLampOff", place), lamps[i]);
        }
    }

    private static Picture NewLamp(string source, Vector2 place) =>
        new() { Source = source, Size = new(26), Anchor = Place.TopLeft, Position = place };
}

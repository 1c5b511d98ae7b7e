using System.Numerics;

namespace Vellmarch.Engine.Interface;

// What a component hears of the pointer when its object is touched. All components of the object are told, and a press
// comes in this order: down, drag and its end, up, click.

/// <summary>Is told when the main button goes down on its object, and when it comes up again, wherever that is.</summary>
public interface IPressed
{
    void OnPress(bool down);
}

/// <summary>Is told of a press that began and ended on its object and was no drag. A long press is a click too.</summary>
public interface IClicked
{
    void OnClick();
}

/// <summary>Follows the pointer from when it has moved a little with the button down. Lists take drags of their entries.</summary>
public interface IDragged
{
    /// <summary>Whether it wants a drag that begins in this direction; if not, the next one above it is asked.</summary>
    bool TakesDrag(Vector2 direction) => true;

    void OnDragStart()
    {
    }

    /// <param name="movement">Since the last call, in units of the interface.</param>
    void OnDrag(Vector2 movement);

    void OnDragEnd()
    {
    }
}

/// <summary>Hears of the mouse wheel over its object and everything below it.</summary>
public interface IWheeled
{
    /// <param name="turns">Positive when the wheel turns away from the hand.</param>
    /// <returns>Whether it could use that; if not, the next one above it is asked.</returns>
    bool OnWheel(float turns);
}

/// <summary>Is told when the pointer comes over its object and when it leaves.</summary>
public interface IHovered
{
    void OnHover(bool over);
}

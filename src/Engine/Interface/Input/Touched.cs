using System.Numerics;

namespace Vellmarch.Engine.Interface;

// The calls that a component gets when its object is touched. All components of the object are told, and a press
// comes in this order: down, drag and its end, up, click.

/// <summary>A component that is called when the main button goes down on its object, and when it comes up again anywhere.</summary>
public interface IPressed
{
    void OnPress(bool down);
}

/// <summary>A component that is called after a press that began and ended on its object and was no drag. Long presses count.</summary>
public interface IClicked
{
    void OnClick();
}

/// <summary>A component that is called while the pointer moves with the button down. Lists take drags of their entries.</summary>
public interface IDragged
{
    /// <summary>Whether it takes a drag that begins in this direction; if not, the next component above it is asked.</summary>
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

/// <summary>A component that is called when the mouse wheel turns over its object or anything below it.</summary>
public interface IWheeled
{
    /// <param name="turns">Positive when the wheel turns away from the hand.</param>
    /// <returns>Whether it has used the movement; if not, the next component above it is called.</returns>
    bool OnWheel(float turns);
}

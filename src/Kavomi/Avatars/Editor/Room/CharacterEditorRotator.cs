using System.Numerics;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Turns the avatar in the room when its picture is dragged sideways.</summary>
public sealed class CharacterEditorRotator : Component, IDragHandler
{
    /// <summary>Degrees for each unit that the finger moves.</summary>
    [Optional] private float _rotateSpeed = 0.25f;

    [Inject] private UMACharacterEditorRoom _editorRoom = null!;

    public void OnDrag(PointerData pointer)
    {
        if (_editorRoom.Avatar != null)
            _editorRoom.Avatar.Transform.Rotate(new Vector3(0, -_rotateSpeed * pointer.Delta.X, 0));
    }
}

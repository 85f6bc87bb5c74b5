// PVRTC with 4 bits a pixel. One thread for each block of 4 x 4 pixels; the program defines which kernel is built.
layout(local_size_x = 64) in;

struct ColorSet { ivec4 colorA; ivec4 colorB; };

layout(std430, binding = 0) readonly buffer Morton { int mortonTable[]; };
layout(std430, binding = 1) buffer Compressed { ColorSet colorCompressed[]; };
layout(std430, binding = 2) buffer Uncompressed { ColorSet colorUncompressed[]; };
layout(std430, binding = 3) buffer Modulation { uint modulation[]; };
layout(std430, binding = 4) writeonly buffer Packed { uvec2 blocks[]; };

layout(binding = 0) uniform sampler2D inputImage;
layout(location = 0) uniform int imageWidth;
layout(location = 1) uniform int maxValidId;

const int MORTON_SIDE = 512;
const int OPAQUE = 15;

int level, levelStart, blocksInRow;
ivec2 block;

void locate(int id)
{
    level = levelStart = 0;
    blocksInRow = imageWidth / 4;
    for (; id >= levelStart + blocksInRow * blocksInRow; level++)
    {
        levelStart += blocksInRow * blocksInRow;
        blocksInRow = max(blocksInRow / 2, 2);
    }
    block = ivec2((id - levelStart) % blocksInRow, (id - levelStart) / blocksInRow);
}

// Blocks wrap around the edges of their level.
int indexOf(ivec2 position)
{
    position &= blocksInRow - 1;
    return levelStart + mortonTable[position.y * MORTON_SIDE + position.x];
}

// Levels smaller than two blocks repeat themselves.
vec4 pixelAt(int number)
{
    ivec2 position = block * 4 + ivec2(number % 4, number / 4);
    return texelFetch(inputImage, position % max(imageWidth >> level, 1), level) * 255.0;
}

// Opaque colours have 5 bits a channel, translucent ones 4 and 3 for alpha. The blue of colour A has one bit less.
ivec3 bitsOf(bool isOpaque, bool isA) { return ivec3(isOpaque ? 5 : 4) - ivec3(0, 0, isA ? 1 : 0); }

ivec4 quantize(vec4 color, bool isA)
{
    bool isOpaque = color.a > 246.0;
    ivec3 most = (ivec3(1) << bitsOf(isOpaque, isA)) - 1;
    return ivec4(round(color.rgb / 255.0 * vec3(most)), isOpaque ? OPAQUE : min(int(round(color.a / 34.0)), 7));
}

ivec4 expand(ivec4 color, bool isA)
{
    ivec3 bits = bitsOf(color.a == OPAQUE, isA);
    ivec3 five = (color.rgb << (5 - bits)) | (color.rgb >> (2 * bits - 5));
    return ivec4(five * 255 / 31, color.a == OPAQUE ? 255 : color.a * 34);
}

uint pack(ivec4 color, bool isA)
{
    int blue = isA ? color.b << 1 : color.b;
    if (color.a == OPAQUE) return uint(0x8000 | color.r << 10 | color.g << 5 | blue);
    return uint(color.a << 12 | color.r << 8 | color.g << 4 | blue);
}

void ColorKernel()
{
    vec4 low = vec4(255), high = vec4(0);
    for (int number = 0; number < 16; number++)
    {
        low = min(low, pixelAt(number));
        high = max(high, pixelAt(number));
    }
    ColorSet colors = ColorSet(quantize(low, true), quantize(high, false));
    colorCompressed[indexOf(block)] = colors;
    colorUncompressed[indexOf(block)] = ColorSet(expand(colors.colorA, true), expand(colors.colorB, false));
}

// A pixel lies between the colours of the four nearest blocks, and takes one of four steps from A to B.
void ModulationKernel()
{
    uint word = 0u;
    for (int number = 0; number < 16; number++)
    {
        ivec2 offset = ivec2(number % 4, number / 4) + 2;
        ivec2 first = block - 1 + offset / 4;
        vec2 part = vec2(offset % 4) / 4.0;
        vec4 a = vec4(0), b = vec4(0);
        for (int corner = 0; corner < 4; corner++)
        {
            ivec2 side = ivec2(corner % 2, corner / 2);
            vec2 weight = mix(1.0 - part, part, vec2(side));
            ColorSet colors = colorUncompressed[indexOf(first + side)];
            a += vec4(colors.colorA) * weight.x * weight.y;
            b += vec4(colors.colorB) * weight.x * weight.y;
        }
        float way = dot(pixelAt(number) - a, b - a) / max(dot(b - a, b - a), 0.001);
        uint nearest = uint(way > 3.0 / 16.0) + uint(way > 0.5) + uint(way > 13.0 / 16.0);
        word |= nearest << (2 * number);
    }
    modulation[indexOf(block)] = word;
}

void PackingKernel()
{
    int index = indexOf(block);
    ColorSet colors = colorCompressed[index];
    blocks[index] = uvec2(modulation[index], pack(colors.colorA, true) | pack(colors.colorB, false) << 16);
}

void main()
{
    int id = int(gl_GlobalInvocationID.x);
    if (id >= maxValidId) return;

    locate(id);
    KERNEL();
}
